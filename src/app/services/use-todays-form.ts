import { useState } from 'react';
import { dayOf } from '@/platform/time';
import { useNow } from './use-now';

/**
 * The state of a form that begins with the present day. Left open overnight with nothing entered, it
 * begins anew: what is entered in the morning is no entry of last evening.
 */
export const useTodaysForm = <Form>(
  begin: () => Form,
): [Form, (change: (before: Form) => Form) => void] => {
  const today = dayOf(useNow());
  const [held, setHeld] = useState(() => ({ form: begin(), day: today, isTouched: false }));
  const isOld = !held.isTouched && held.day !== today;
  const form = isOld ? begin() : held.form;
  if (isOld) setHeld({ form, day: today, isTouched: false });
  return [
    form,
    (change) => setHeld((last) => ({ ...last, form: change(last.form), isTouched: true })),
  ];
};
