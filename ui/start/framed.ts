/*
 * What screens inside the frame take for granted: the kit's components by name, and the icons. It loads with the
 * frame, so that the sign-in page does without.
 */
import 'virtual:icon-masks.css'
import { insertIconSprite } from '@/ui/core/icons/sprite'
import { installKit } from '@/ui/kit/install'
import { app } from './app'

installKit(app)
void insertIconSprite()

export { default } from '@/ui/frame/layout/TagsViewLayout.vue'
