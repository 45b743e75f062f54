/*
 * What screens inside the frame take for granted: the kit's components by name. It loads with the frame, so
 * that the sign-in page does without.
 */
import { installKit } from '@/ui/kit/install'
import { app } from './app'

installKit(app)

export { default } from '@/ui/frame/layout/TagsViewLayout.vue'
