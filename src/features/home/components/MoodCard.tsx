import { View, type ViewStyle } from 'react-native';
import { type Mood, moodName, useLogMood, useTodaysMood } from '@/features/symptoms';
import { MoodFace } from '@/features/symptoms/components';
import { useTranslator } from '@/i18n';
import {
  AppText,
  Card,
  LinkButton,
  RadioGroup,
  radii,
  Touchable,
  useAppSize,
  useFontScale,
  usePalette,
} from '@/ui';
import { useNavigation } from '@/ui/navigation';

/** Today's mood in one tap. */
export const MoodCard = () => {
  const { t } = useTranslator();
  const navigation = useNavigation();
  const { primary, primarySoft, surfaceSunken } = usePalette();
  const today = useTodaysMood();
  const logMood = useLogMood();
  const option = useOptionSize();
  const reachable = today && OFFERED.includes(today) ? today : OFFERED[0];
  return (
    <Card testID="home-mood" style={CARD}>
      <View style={HEAD}>
        <AppText variant="heading" accessibilityRole="header" style={{ flex: 1 }}>
          {t('home.mood.title')}
        </AppText>
        <LinkButton
          label={t('home.mood.history')}
          accessibilityLabel={t('home.mood.historyLabel')}
          onPress={() => navigation.navigate('Symptoms')}
          testID="open-checkin"
        />
      </View>
      <RadioGroup label={t('home.mood.title')} style={OPTIONS}>
        {OFFERED.map((mood) => (
          <Touchable
            key={mood}
            role="radio"
            label={moodName(mood, t)}
            checked={mood === today}
            tabIndex={mood === reachable ? 0 : -1}
            onPress={() => logMood(mood)}
            testID={`home-mood-${mood}`}
            style={(pressed) => [
              OPTION,
              option,
              { opacity: pressed ? 0.8 : 1 },
              mood === today
                ? { borderColor: primary, backgroundColor: primarySoft }
                : { borderColor: 'transparent', backgroundColor: surfaceSunken },
            ]}
          >
            <MoodFace mood={mood} size={44} testID={`home-mood-face-${mood}`} />
            <AppText
              variant="micro"
              style={{ textAlign: 'center' }}
              weight={mood === today ? 'extrabold' : 'medium'}
            >
              {moodName(mood, t)}
            </AppText>
          </Touchable>
        ))}
      </RadioGroup>
    </Card>
  );
};

/** The other two are asked for in a whole check-in. */
const OFFERED: readonly Mood[] = ['great', 'good', 'okay', 'tired', 'anxious'];

/** All in one line, or with large text in lines of options that are equally wide. */
const useOptionSize = (): ViewStyle => {
  const width = OPTION_WIDTH * useFontScale();
  const room = useAppSize().width - AROUND_OPTIONS;
  const fits = (count: number) => count * width + (count - 1) * GAP <= room;
  if (fits(OFFERED.length)) return { flexGrow: 1, flexBasis: width };
  return { width: fits(3) ? '31%' : '47%' };
};

/** Five fit into a row of a small phone. */
const OPTION_WIDTH = 52;

const GAP = 6;

/** The margins of the screen and of the card. */
const AROUND_OPTIONS = 60;

const CARD: ViewStyle = { gap: 4, paddingTop: 10, paddingBottom: 16, paddingHorizontal: 14 };

const HEAD: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: 12,
  paddingHorizontal: 6,
};

const OPTIONS: ViewStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  justifyContent: 'center',
  gap: GAP,
};

const OPTION: ViewStyle = {
  alignItems: 'center',
  gap: 2,
  paddingVertical: 8,
  borderWidth: 1,
  borderRadius: radii.md,
};
