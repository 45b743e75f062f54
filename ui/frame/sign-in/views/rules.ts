import type { FormItemRule } from 'element-plus'
import { mobileValidator } from '@/ui/core/utils/validators'

/** The rules for a phone number and the code sent to it. */
export const codeRules: Record<'mobile' | 'smsCode', FormItemRule[]> = {
  mobile: [{ validator: mobileValidator(true), trigger: 'blur' }],
  smsCode: [
    { required: true, message: '请输入验证码', trigger: 'blur' },
    { len: 6, message: '验证码位数不正确', trigger: 'blur' },
  ],
}
