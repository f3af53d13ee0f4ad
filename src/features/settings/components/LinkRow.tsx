/*
 * Turns a destination into the press handler of a NavRow and hands on the other props unchanged.
 */
import { NavRow, type NavRowProps } from '@/ui';
import { type Destination, useNavigation } from '@/ui/navigation';

/**
 * `onPress` is left out because the row sets its own.
 */
type LinkRowProps = Omit<NavRowProps, 'onPress'> & { to: Destination };

/** A row that opens a screen. */
export const LinkRow = ({ to, ...row }: LinkRowProps) => {
  const navigation = useNavigation();
  return <NavRow {...row} onPress={() => navigation.navigate(...to)} />;
};
