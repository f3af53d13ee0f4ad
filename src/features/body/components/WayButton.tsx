import type { PlainKey } from '@/i18n';
import { Button, type ButtonProps } from '@/ui';
import { type RouteName, useNavigation } from '@/ui/navigation';
import { useBodyService } from '../hooks';
import { useBodyTexts } from '../useBodyTexts';

/** The screens that the body's screens open without parameters. */
export type Way = Extract<
  RouteName,
  `${'Body' | 'Scale' | 'Weight'}${string}` | 'DosePeriods' | 'Measurements'
>;

/** Whether this phone has what the screen needs. */
export const useIsWayOpen = (): ((to: Way) => boolean) => {
  const { supported } = useBodyService().scaleBle;
  return (to) => to !== 'ScaleWeighIn' || supported;
};

type WayButtonProps = Omit<ButtonProps, 'label' | 'onPress'> & { to: Way; label: PlainKey };

/** A button that opens a screen. It is not shown where that would lead nowhere. */
export const WayButton = ({ to, label, kind = 'secondary', ...look }: WayButtonProps) => {
  const { t } = useBodyTexts();
  const { navigate } = useNavigation();
  if (!useIsWayOpen()(to)) return null;
  return <Button {...look} kind={kind} label={t(label)} onPress={() => navigate(to)} />;
};
