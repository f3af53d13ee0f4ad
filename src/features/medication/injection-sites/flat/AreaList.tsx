import { ScrollView, View } from 'react-native';
import { type Translator, useTranslator } from '@/i18n';
import { AppText, spacing } from '@/ui';
import { RadioGroup } from '@/ui/controls/RadioGroup';
import { INJECTION_SITES, type InjectionSite } from '../../records';
import { areaLabel, areaOfSite, placeLabel } from '../places';
import { Pill } from './Pill';

type AreaListProps = {
  selected: InjectionSite | null;
  onSelect: (site: InjectionSite) => void;
  /** How far the row reaches beyond its place, to run under the edges of the screen. */
  bleed: number;
};

/** The places in words, for whoever cannot point at them. */
export const AreaList = ({ selected, onSelect, bleed }: AreaListProps) => {
  const { t } = useTranslator();
  const label = t('medication.site3d.areaList');
  return (
    <View style={{ gap: spacing.xs }}>
      <AppText variant="caption" tone="muted" bold aria-hidden>
        {label}
      </AppText>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={{ marginHorizontal: -bleed }}
        contentContainerStyle={{ paddingHorizontal: bleed, paddingVertical: spacing.xs }}
      >
        <RadioGroup
          label={label}
          style={{ flexDirection: 'row', gap: spacing.sm }}
          testID="site-areas"
        >
          {INJECTION_SITES.map((site) => (
            <Pill
              key={site}
              label={nameOf(t, site)}
              checked={site === selected}
              tabIndex={site === (selected ?? INJECTION_SITES[0]) ? 0 : -1}
              onPress={() => onSelect(site)}
              testID={`site-area-${site}`}
            />
          ))}
        </RadioGroup>
      </ScrollView>
    </View>
  );
};

/** A limb is one area; of the abdomen only its halves are places. */
const nameOf = (t: Translator, site: InjectionSite): string => {
  const area = areaOfSite(site);
  return area === 'abdomen' ? placeLabel(t, site) : areaLabel(t, area);
};
