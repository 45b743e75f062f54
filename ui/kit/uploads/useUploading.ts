import { computed, inject, onScopeDispose, provide, shallowReactive, watch, type ComputedRef, type InjectionKey, type WatchSource } from 'vue'

interface UploadControl {
  isSending: () => boolean
  /** Forgets the files that are on their way, without reporting that to the owner. */
  drop: () => void
}

const around: InjectionKey<Set<UploadControl>> = Symbol('uploading')

/**
 * True while an upload control anywhere inside the caller is sending a file: what is saved now would lack it.
 *
 *     const uploading = useUploading()
 *     <LhButton :disabled="uploading" @click="save">保存</LhButton>
 *
 * Whoever shows one record after another names it, `useUploading(() => id)`: a file picked for the one before
 * doesn't get into the next. Forms do so by themselves.
 */
export function useUploading(record?: WatchSource): ComputedRef<boolean> {
  const controls = shallowReactive(new Set<UploadControl>())
  const uploading = computed(() => [...controls].some(control => control.isSending()))
  const drop = () => controls.forEach(control => control.drop())
  reportUploads({ isSending: () => uploading.value, drop })
  provide(around, controls)
  if (record) watch(record, drop, { flush: 'sync' })
  return uploading
}

/** Lets every `useUploading` around an upload control know what the control is doing, for as long as it lives. */
export function reportUploads(control: UploadControl): void {
  const controls = inject(around, undefined)
  controls?.add(control)
  onScopeDispose(() => controls?.delete(control))
}
