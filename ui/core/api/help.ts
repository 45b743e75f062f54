/*
 * Reads the types of help and the questions, and sends the user's feedback.
 */
import { post } from '../request/post'

export const getHelpType = post('/lh-comp/pws/cmsctr/search/do_cms_help_type_search')
export const getHelpQuestionList = post('/lh-comp/pws/cmsctr/search/do_get_help_question_list')
export const saveFeedBack = post('/lh-comp/uws/persctr/feedback/do_pers_feed_back_save')
