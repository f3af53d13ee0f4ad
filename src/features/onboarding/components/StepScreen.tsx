import type { ReactNode } from 'react';
import type { TextKey } from '@/i18n';
import { FormFooter, Screen, type ScreenProps } from '@/ui';

type StepScreenProps = Pick<ScreenProps, 'children' | 'testID' | 'scrollRef'> & {
  /** The button that leads on and what belongs to it: at the bottom in every step. */
  onward: ReactNode;
  errors?: readonly TextKey[];
};

/** A screen of the first run. */
export const StepScreen = ({ onward, errors = [], ...screen }: StepScreenProps) => (
  <Screen
    topInset
    footer={
      <FormFooter errors={errors} stays>
        {onward}
      </FormFooter>
    }
    {...screen}
  />
);
