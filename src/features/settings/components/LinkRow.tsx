import { NavRow, type NavRowProps } from '@/ui';
import { type Destination, useHasRoute, useNavigation } from '@/ui/navigation';

type LinkRowProps = Omit<NavRowProps, 'onPress'> & { to: Destination };

/** A row that opens a screen; as long as the screen does not exist, neither does the row. */
export const LinkRow = ({ to, ...row }: LinkRowProps) => {
  const navigation = useNavigation();
  const hasRoute = useHasRoute();
  if (!hasRoute(to[0])) return null;
  return <NavRow {...row} onPress={() => navigation.navigate(...to)} />;
};
