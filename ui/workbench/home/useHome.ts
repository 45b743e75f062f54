/*
 * Binds the shared home page figures to the homepage request.
 */
import { getHomepageData } from '@/ui/core/api/bid-flow/lists'
import { homeFigures } from '../homeFigures'

export const useHome = homeFigures(getHomepageData)
