export { isFirstClick } from '@/ui/core/second-clicks'
