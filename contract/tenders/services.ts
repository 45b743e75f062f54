/*
 * Joins the five groups of tender paths into one interface, which `Services` then takes in with a
 * single `extends`.
 */
import type { CentreServices } from './centres'
import type { DictionaryServices } from './dictionaries'
import type { MarketEnterpriseServices } from './enterprises'
import type { NoticeServices } from './notices'
import type { RobotServices } from './robot'

export interface TenderServices extends DictionaryServices, NoticeServices, MarketEnterpriseServices, CentreServices, RobotServices {}
