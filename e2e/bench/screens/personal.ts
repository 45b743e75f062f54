/*
 * Describes three screens of a person's workbench as plain data, visited as `alone`, with the
 * selectors and request paths that belong to them.
 */
import type { Screen } from '../screens'

export const screens: Screen[] = [
  { address: '/person-workbench/home', as: 'alone', ready: '.task-list li, .growing-list li' },
  { address: '/person-workbench/allBidProjects', as: 'alone', field: '.lh-search input', list: '/lh-bidctr/uws/pe/inst/proj/all' },
  { address: '/person-workbench/createBidProject', as: 'alone', ready: '.lh-form-render', field: '.lh-form-render input' },
]
