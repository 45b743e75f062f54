import type { FormItemRule } from 'element-plus'
import {
  creditCodeValidator, emailValidator, idCardValidator, landlineValidator, mobileAndLandlineValidator, mobileValidator, passwordValidator,
  type Validator,
} from '@/ui/core/utils/validators'
import { isChosen, isTyped } from '../controls/field'
import type { FormField } from './field'

/** Types whose values have a form of their own, required or not. */
const checks: Partial<Record<string, (required?: boolean) => Validator>> = {
  'credit-code': creditCodeValidator,
  'id-card': idCardValidator,
  'phone': mobileAndLandlineValidator,
  'mobile': mobileValidator,
  'landline': landlineValidator,
  'email': emailValidator,
  'password': passwordValidator,
}

export function getRules<Form extends object>(field: FormField<Form>, label = ''): FormItemRule | FormItemRule[] {
  const { rules, type = 'input', required = false, requiredPrompt, message } = field
  const check = checks[type]
  if (type === 'slot') return required ? { required, message, trigger: 'blur' } : []
  if (rules) return rules
  if (check) return { required, validator: check(required), trigger: 'blur' }
  if (!required) return []
  if (isTyped(field)) return { required, message: `请输入${label}`, trigger: 'blur' }
  if (isChosen(field)) return { required, message: `请选择${label}`, trigger: 'change' }
  return { required, message: requiredPrompt || '必填项', trigger: 'blur' }
}
