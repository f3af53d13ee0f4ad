/*
 * Explains the colours and the ring on the figure in words, row by row. The chosen area decides
 * which rows stay and which one is stressed. Exact distances appear only if the seed passed its
 * check; otherwise a wording without numbers takes their place. Numbers are shaped to the user's
 * digits before they go into the translated sentence.
 */
import { View } from 'react-native';
import { useDigits } from '@/app/services';
import { keepNumbers, shapeDigits, useTranslator } from '@/i18n';
import { AppText, usePalette } from '@/ui';
import type { InjectionSite } from '../../records';
import { type InjectionArea, placeLabel } from '../places';
import { AREA_COLOR, CHOSEN_AREA_COLOR } from './area-colors';
import { INJECTION_SITE_PARAMS } from './clearances';
import { LAST_SITE_COLOR } from './regions';

type SiteLegendProps = {
  area: InjectionArea | null;
  last: InjectionSite | null;
  /**
   * Stresses the row of the ring and gives its circle the primary colour, for as long as the
   * parent keeps it true.
   */
  isNavelTapped: boolean;
  /** Once an area is chosen, what belongs to the others goes. */
  isShort: boolean;
};

/** Which part of each area is the right place. */
export const SiteLegend = ({ area, last, isNavelTapped, isShort }: SiteLegendProps) => {
  const { t } = useTranslator();
  const digits = useDigits();
  const { inkMuted, primary } = usePalette();
  const isArm = area === 'arm_left' || area === 'arm_right';
  const isThigh = area === 'thigh_left' || area === 'thigh_right';
  // Without an area all the rows show, even when short. When short with arm_left, only the row of
  // the arms stays, next to that of the last site, if there is one.
  const isAll = !isShort || area === null;
  const colorOf = (isChosen: boolean) => (isChosen ? CHOSEN_AREA_COLOR : AREA_COLOR);
  // Null if the seed was refused. The thigh can also be null by itself, so its row asks separately
  // while the navel's row still names its distances.
  const params = INJECTION_SITE_PARAMS;
  // The number becomes text first, because it is the text whose digits are shaped.
  const write = (value: number) => shapeDigits(String(value), digits);
  return (
    <View style={{ gap: 6 }}>
      {last && (
        <LegendRow
          color={LAST_SITE_COLOR}
          text={t('medication.log.lastSite', { site: placeLabel(t, last) })}
        />
      )}
      {(isAll || area === 'abdomen') && (
        <LegendRow
          ring={isNavelTapped ? primary : inkMuted}
          isStrong={isNavelTapped}
          isLive
          text={
            params
              ? t('medication.site3d.navelClearance', {
                  cm: write(params.navelClearanceCm),
                  inches: write(params.navelClearanceIn),
                })
              : t('medication.site3d.navelRing')
          }
        />
      )}
      {(isAll || isArm) && (
        <LegendRow
          color={colorOf(isArm)}
          isStrong={isArm}
          isLive
          text={t('medication.site3d.armRegion')}
        />
      )}
      {(isAll || isThigh) && (
        <LegendRow
          color={colorOf(isThigh)}
          isStrong={isThigh}
          isLive
          text={
            params?.thigh
              ? t('medication.site3d.thighRegion', {
                  below: write(params.thigh.belowGroinCm),
                  above: write(params.thigh.aboveKneeCm),
                })
              : t('medication.site3d.thighFront')
          }
        />
      )}
    </View>
  );
};

type LegendRowProps = {
  text: string;
  /**
   * A row is meant to give one of the two: color for a filled patch, ring for an open circle.
   */
  color?: string;
  ring?: string;
  isStrong?: boolean;
  isLive?: boolean;
};

/**
 * With a ring the mark is 18 by 18 with a radius of 9, half its side, and so a circle. Without one
 * it is a patch of 18 by 14 with no border.
 */
const LegendRow = ({ text, color, ring, isStrong = false, isLive = false }: LegendRowProps) => (
  <View style={{ flexDirection: 'row', alignItems: 'center', gap: 10 }}>
    <View
      style={{
        width: 18,
        height: ring ? 18 : 14,
        borderRadius: ring ? 9 : 4,
        borderWidth: ring ? 2 : 0,
        borderColor: ring,
        backgroundColor: color,
      }}
    />
    <AppText
      variant="caption"
      tone={isStrong ? 'default' : 'muted'}
      bold={isStrong}
      aria-live={isLive ? 'polite' : undefined}
      style={{ flex: 1 }}
    >
      {keepNumbers(text)}
    </AppText>
  </View>
);
