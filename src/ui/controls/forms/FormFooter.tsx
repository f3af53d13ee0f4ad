import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { TextKey } from '@/i18n';
import { Errors } from './texts';

type FormFooterProps = {
  errors: readonly TextKey[];
  /** Its button is there to be pressed after the form has saved. */
  stays?: boolean;
  children: ReactNode;
};

/**
 * The `footer` of a form's screen: its saving button is in sight wherever the form is scrolled, or what was
 * picked seems to be stored. What kept it from being stored stands beside it.
 */
export const FormFooter = ({ errors, stays = false, children }: FormFooterProps) => (
  <View style={{ flex: 1, gap: 8 }} {...(stays && STAYS)}>
    <Errors keys={errors} />
    {children}
  </View>
);

/** For a control that is there to be pressed right after something was saved. */
export const STAYS = { dataSet: { stays: true } };

/** For what comes up over the screens when something was saved. */
export const coversStaying = (cover: Element): boolean => {
  const { top, bottom } = cover.getBoundingClientRect();
  return [...document.querySelectorAll('[data-stays]')].some((control) => {
    const place = control.getBoundingClientRect();
    const isSeen = getComputedStyle(control).visibility !== 'hidden';
    return isSeen && place.top < bottom && place.bottom > top;
  });
};
