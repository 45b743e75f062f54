import type { FormItemRule } from 'element-plus'
import { mobileValidator } from '@/ui/core/utils/validators'

export const mobileRules: FormItemRule[] = [{ validator: mobileValidator(true), trigger: 'blur' }]

export const codeRules: FormItemRule[] = [
  { required: true, message: '请输入验证码', trigger: 'blur' },
  { len: 6, message: '验证码位数不正确', trigger: 'blur' },
]
