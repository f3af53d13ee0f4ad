/*
 * Shows the flat injection site picker in the gallery three times: with nothing chosen, and with
 * two pairs of a chosen and a last site. Each copy holds its own choice and its own count of navel
 * taps, so using one leaves the others alone.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText } from '@/ui';
import type { GallerySection } from '@/ui/gallery/section';
import { ZizuSitePicker } from '../injection-sites/flat/ZizuSitePicker';
import { placeLabel } from '../injection-sites/places';
import type { InjectionSite } from '../records';

/** On a phone it is seen only where the 3D page does not answer. */
const FlatPickers = () => (
  <View style={{ gap: 24 }}>
    <Picker start={null} last={null} />
    <Picker start="abdomen_left" last="abdomen_right" />
    <Picker start="thigh_right" last="arm_left" />
  </View>
);

const Picker = ({ start, last }: { start: InjectionSite | null; last: InjectionSite | null }) => {
  const { t } = useTranslator();
  // The given site is only the starting value. After that the taps decide, while the last site
  // stays as given.
  const [site, setSite] = useState(start);
  // Written out below the picture, so that a test can read whether a tap on the navel arrived.
  const [taps, setTaps] = useState(0);
  return (
    <View>
      <ZizuSitePicker
        selected={site}
        last={last}
        onSelect={setSite}
        onNavel={() => setTaps(taps + 1)}
        label={(each) => placeLabel(t, each)}
      />
      <AppText testID="navel-taps">{taps}</AppText>
    </View>
  );
};

export const section: GallerySection = {
  id: 'site-picker',
  title: 'Injection sites on the flat picture',
  render: FlatPickers,
};
