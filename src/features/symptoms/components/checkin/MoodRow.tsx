/*
 * Offers the moods as faces, and below them a pill for no mood, all in one radio group. The caller
 * keeps the value and hears of a choice through `onChange`, with null for the pill. `radio` gives
 * faces and pill the same role, state and tab order, so that they act as one set.
 */
import { View, type ViewStyle } from 'react-native';
import { useTranslator } from '@/i18n';
import { AppText, RadioGroup, radii, Touchable, useFontScale, usePalette } from '@/ui';
import { moodName } from '../../format';
import { MOODS, type Mood } from '../../records';
import { MoodBadge } from '../MoodBadge';

type MoodRowProps = { value: Mood | null; onChange: (mood: Mood | null) => void };

export const MoodRow = ({ value, onChange }: MoodRowProps) => {
  const { t } = useTranslator();
  const { line, primary, primarySoft } = usePalette();
  // With large text a name needs more than a quarter of the line.
  const width = useFontScale() > 1.2 ? '33.3%' : '25%';
  // The chosen radio alone has tab index 0, so the Tab key stops at the group once. Null is a
  // choice too: before a mood is picked, the pill is that stop.
  const radio = (mood: Mood | null) => ({
    role: 'radio' as const,
    checked: mood === value,
    tabIndex: mood === value ? (0 as const) : (-1 as const),
    // A press on the chosen mood reports it again and does not take it back; that is left to the
    // pill.
    onPress: () => onChange(mood),
    testID: `mood-${mood ?? 'none'}`,
  });
  return (
    <RadioGroup label={t('symptoms.mood.title')} style={{ alignItems: 'center', gap: 14 }}>
      <View style={FACES}>
        {MOODS.map((mood) => (
          <Touchable
            key={mood}
            {...radio(mood)}
            label={t('symptoms.mood.option', { name: moodName(mood, t) })}
            style={(pressed) => [FACE, { width }, pressed && { opacity: 0.7 }]}
          >
            <MoodBadge mood={mood} size={52} isRinged={mood === value} />
            <AppText
              variant="caption"
              weight={mood === value ? 'extrabold' : 'medium'}
              tone={mood === value ? 'accent' : 'default'}
              style={{ textAlign: 'center' }}
            >
              {moodName(mood, t)}
            </AppText>
          </Touchable>
        ))}
      </View>
      <Touchable
        {...radio(null)}
        label={t('symptoms.mood.clear')}
        slop={6}
        style={[
          PILL,
          value === null
            ? { borderColor: primary, backgroundColor: primarySoft }
            : { borderColor: line },
        ]}
      >
        <AppText variant="caption" bold tone={value === null ? 'primaryInk' : 'muted'}>
          {t('symptoms.mood.clear')}
        </AppText>
      </Touchable>
    </RadioGroup>
  );
};

/**
 * Seven faces stand as 4 and 3, or with large text as 3, 3 and 1, and a last line that is not full
 * is centred.
 */
const FACES: ViewStyle = {
  alignSelf: 'stretch',
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'center',
  rowGap: 12,
};

const FACE: ViewStyle = { alignItems: 'center', gap: 6, borderRadius: radii.sm };

const PILL: ViewStyle = {
  justifyContent: 'center',
  minHeight: 36,
  paddingHorizontal: 16,
  borderWidth: 1,
  borderRadius: radii.pill,
};
