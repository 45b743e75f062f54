/*
 * Binds reading and editing the project subscription settings, and a project count, to their
 * paths.
 */
import { post } from '../request/post'

export const getModelCfg = post('/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_get')
export const setModelCfg = post('/lh-bidctr/uws/ent_bsi/ent_proj_subscribe_cfg/do_cfg_edit')
export const getRobotNumber = post('/lh-bidctr/uws/proj/project_inf/do_subscribe_robot_proj_num')
