import { useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ZizuSceneArt } from '@/features/companion';
import type { PlainKey } from '@/i18n';
import {
  AppText,
  Button,
  Card,
  Chip,
  createStyles,
  FootNote,
  IconBadge,
  IconButton,
  type IconName,
  InfoNote,
  radii,
  SCROLLED_BY_KEYS,
  useFocusAfter,
  usePalette,
} from '@/ui';
import { BodyGuide } from '../components/BodyGuide';
import { useScanTexts } from '../format';

export const TUTORIAL_STEPS = ['what', 'ready', 'phone', 'front', 'side', 'private'] as const;

type Step = (typeof TUTORIAL_STEPS)[number];

type BodyScanTutorialProps = {
  scanEnabled: boolean;
  /** Also the person's consent to turn the scan on. */
  onFinish: () => void;
  onClose: () => void;
};

export const BodyScanTutorial = ({ scanEnabled, onFinish, onClose }: BodyScanTutorialProps) => {
  const { t, digits } = useScanTexts();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const [index, setIndex] = useState(0);
  const place = useRef<View>(null);
  useFocusAfter(index, place, 'title');
  const step = TUTORIAL_STEPS[index] ?? 'what';
  const last = TUTORIAL_STEPS.length - 1;
  const isLast = index === last;
  const finish = scanEnabled ? 'start' : 'enableStart';
  return (
    <View
      ref={place}
      style={[styles.screen, { paddingTop: insets.top, paddingBottom: insets.bottom }]}
      testID="bodyscan-tutorial"
    >
      <View style={styles.top}>
        <AppText
          variant="caption"
          tone="muted"
          style={styles.grow}
          testID="bodyscan-tutorial-count"
        >
          {t('bodyScan.tutorial.count', { step: digits(index + 1), total: digits(last + 1) })}
        </AppText>
        {!isLast && (
          <View>
            <Button
              label={t('bodyScan.tutorial.skip')}
              kind="ghost"
              size="small"
              onPress={() => setIndex(last)}
              testID="bodyscan-tutorial-skip"
            />
          </View>
        )}
        <IconButton
          icon="close"
          accessibilityLabel={t('bodyScan.tutorial.close')}
          onPress={onClose}
          testID="bodyscan-tutorial-close"
        />
      </View>
      <ScrollView key={step} contentContainerStyle={styles.step} {...SCROLLED_BY_KEYS}>
        <Visual step={step} />
        <View style={{ gap: 4 }}>
          <AppText variant="title" accessibilityRole="header">
            {t(`bodyScan.tutorial.${step}.title`)}
          </AppText>
          <AppText tone="muted">{t(`bodyScan.tutorial.${step}.body`)}</AppText>
        </View>
        {Object.entries(POINTS[step]).map(([point, icon]) => (
          <View key={point} style={styles.row}>
            <IconBadge icon={icon} stroke size={32} />
            <AppText variant="callout" style={styles.grow}>
              {t(`bodyScan.tutorial.${step}.points.${point}` as PlainKey)}
            </AppText>
          </View>
        ))}
        {step === 'what' && <Chip label={t('bodyScan.intro.experimental')} />}
        {step === 'private' && <InfoNote>{t('bodyScan.estimateNote')}</InfoNote>}
      </ScrollView>
      <View style={styles.footer}>
        <View aria-hidden style={styles.dots}>
          {TUTORIAL_STEPS.map((each) => (
            <View key={each} style={[styles.dot, each === step && styles.activeDot]} />
          ))}
        </View>
        <View key={step} style={styles.row}>
          {index > 0 && (
            <View style={styles.back}>
              <Button
                label={t('bodyScan.tutorial.back')}
                kind="secondary"
                onPress={() => setIndex(index - 1)}
                testID="bodyscan-tutorial-back"
              />
            </View>
          )}
          <View style={styles.main}>
            <Button
              label={t(`bodyScan.tutorial.${isLast ? finish : 'next'}`)}
              onPress={isLast ? onFinish : () => setIndex(index + 1)}
              testID={isLast ? 'bodyscan-tutorial-finish' : 'bodyscan-tutorial-next'}
            />
          </View>
        </View>
        {isLast && !scanEnabled && <FootNote>{t('bodyScan.tutorial.optIn')}</FootNote>}
      </View>
    </View>
  );
};

/** The last part of each point's text key, with its icon. */
const POINTS: Record<Step, Record<string, IconName>> = {
  what: { photos: 'camera', sizes: 'body', model: 'sparkle', trends: 'trend' },
  ready: { space: 'user', clothes: 'body', light: 'sparkle', hair: 'info' },
  phone: { upright: 'camera', height: 'sliders', auto: 'check', voice: 'mic' },
  front: { face: 'user', arms: 'body', still: 'check' },
  side: { turn: 'sync', armsDown: 'body', still: 'check' },
  private: { memory: 'lock', never: 'shield', delete: 'trash' },
};

const BADGES = { ready: 'user', phone: 'camera', private: 'lock' } as const;

const Visual = ({ step }: { step: Step }) => {
  const { primary } = usePalette();
  const { visual } = useStyles();
  if (step === 'what') {
    return (
      <View style={visual}>
        <ZizuSceneArt scene="measurements" size={200} />
      </View>
    );
  }
  if (step === 'front' || step === 'side') {
    return (
      <Card tint="mint" style={visual}>
        <BodyGuide view={step} tone="ready" color={primary} />
      </Card>
    );
  }
  return (
    <Card style={visual}>
      <IconBadge icon={BADGES[step]} size={96} />
    </Card>
  );
};

const useStyles = createStyles(({ bg, line, primary }) => ({
  screen: { flex: 1, backgroundColor: bg },
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 20,
    paddingVertical: 8,
  },
  step: { gap: 14, paddingHorizontal: 20, paddingBottom: 16 },
  visual: { height: 220, alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  grow: { flex: 1 },
  footer: { gap: 12, paddingHorizontal: 20, paddingVertical: 12 },
  // A third of the row, unless large text needs more.
  back: { minWidth: '32%' },
  main: { flex: 1 },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: radii.pill, backgroundColor: line },
  activeDot: { width: 18, backgroundColor: primary },
}));
