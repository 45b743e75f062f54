import { post, postField } from '../request/post'

/** The address under which a stored file can be viewed. */
export const getPreviewFile = postField('/lh-comp/uws/ossctr/file_auth/do_file_obj_preview', 'fileObj')

/** The address from which a stored file is downloaded. */
export const fetchTransferFiles = post('/lh-comp/uws/ent/generation/url')
