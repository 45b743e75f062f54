// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { reportUploads, useUploading } from './useUploading'

// Control sits in the slot of Form, so it registers with Form's set, and Form in turn registers
// with the page's. The rendered text is Form's state followed by the page's.
it('hears of every upload control inside, however deep, and drops what was meant for the record before', async () => {
  const [sending, shown, record] = [ref(0), ref(true), ref(1)]
  const Control = defineComponent(() => {
    reportUploads({ isSending: () => sending.value > 0, drop: () => sending.value-- })
    return () => null
  })
  const Form = defineComponent((_, { slots }) => {
    const uploading = useUploading()
    return () => [slots.default?.(), h('i', String(uploading.value))]
  })
  const page = mount(defineComponent(() => {
    const uploading = useUploading(record)
    return () => [h(Form, () => shown.value && h(Control)), h('b', String(uploading.value))]
  }))
  const text = async () => (await nextTick(), page.text())

  expect(await text()).toBe('falsefalse')
  sending.value = 2
  expect(await text()).toBe('truetrue')
  record.value = 2
  // `sending.value` is read before the wait, which shows that the change of record drops at once.
  // It falls by just one, from 2 to 1, as the drop passes down through Form a single time.
  expect([sending.value, await text()]).toEqual([1, 'truetrue'])
  // Unmounting the control takes it out of the set, so both turn false although `sending` is still
  // 1.
  shown.value = false
  expect(await text()).toBe('falsefalse')
})
