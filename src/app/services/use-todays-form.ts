import { useCallback, useState } from 'react';
import { localDateParts } from '@/platform/time';
import { useNow } from './use-now';

/**
 * The state of a form that begins with the present day, or with this very minute. Left open with
 * nothing entered, it begins anew: what is entered in the evening is no entry of the morning.
 */
export const useTodaysForm = <Form>(
  begin: () => Form,
  unit: 'day' | 'minute' = 'day',
): [Form, (change: (before: Form) => Form) => void] => {
  const { date, time } = localDateParts(useNow());
  const begun = unit === 'day' ? date : `${date} ${time}`;
  const [held, setHeld] = useState(() => ({ form: begin(), begun, isTouched: false }));
  const isOld = !held.isTouched && held.begun !== begun;
  const form = isOld ? begin() : held.form;
  if (isOld) setHeld({ form, begun, isTouched: false });
  const change = useCallback(
    (next: (before: Form) => Form) =>
      setHeld((last) => ({ ...last, form: next(last.form), isTouched: true })),
    [],
  );
  return [form, change];
};
