import { translation } from '../translation';

export const errors = translation('errors', {
  network: 'اتصال برقرار نیست. اینترنت خودت رو بررسی کن و دوباره امتحان کن.',
  internal: 'مشکلی در سمت ما پیش اومد. لطفاً دوباره امتحان کن.',
  validation: 'این درخواست پذیرفته نشد. لطفاً بررسی کن و دوباره امتحان کن.',
  gone: 'این مورد دیگه وجود نداره.',
  notSaved: 'ذخیره نشد. لطفاً دوباره امتحان کن.',
});
