import { ScrollView, View } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, spacing } from '@/ui';
import { RadioGroup } from '@/ui/controls/RadioGroup';
import { areaLabel, INJECTION_AREAS, type InjectionArea } from '../places';
import { Pill } from './Pill';

type AreaListProps = {
  selected: InjectionArea | null;
  onSelect: (area: InjectionArea) => void;
  /** How far the row reaches beyond its place, to run under the edges of the screen. */
  bleed: number;
};

/** The areas in words, for whoever cannot point at them. */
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
          {INJECTION_AREAS.map((area) => (
            <Pill
              key={area}
              label={areaLabel(t, area)}
              checked={area === selected}
              tabIndex={area === (selected ?? INJECTION_AREAS[0]) ? 0 : -1}
              onPress={() => onSelect(area)}
              testID={`site-area-${area}`}
            />
          ))}
        </RadioGroup>
      </ScrollView>
    </View>
  );
};
