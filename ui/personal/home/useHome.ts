/*
 * Binds the shared home figures to the request for the user's own homepage data.
 */
import { getHomepageData } from '@/ui/core/api/personal/lists'
import { homeFigures } from '@/ui/workbench/homeFigures'

export const useHome = homeFigures(getHomepageData)
