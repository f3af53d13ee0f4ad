import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { TextKey } from '@/i18n';
import { STAYS } from '../stays';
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
