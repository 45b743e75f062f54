import { post, postField } from '../../request/post'

/** The regions that have files to download. */
export const activateServiceArea = post('/lh-comp/pws/mdrs/paid/do_havedate_subnode_tree_list_get')
export const getTencentList = post('/lh-comp/pws/mdrs/paid/file/list')
export const getTsDownloadList = post('/lh-comp/uws/mdrs/paid/download/history')
export const projectExportDetails = postField('/lh-comp/pws/mdrs/paid/file/detail', 'paidResId')
/** A token that opens the download's address. */
export const getBidServiceDownloadUrl = postField('/lh-comp/uws/mdrs/paid/get/token', 'paidResId')
