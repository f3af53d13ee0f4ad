/*
 * Lets the user pick an injection site on a 3D stage or a flat picture and sends it to the dose
 * log as a route parameter. `site` is the one shared answer: figure, area list and card read it
 * and set or clear it. In 3D the list and the card replace each other, while the flat view keeps
 * the list and adds the card. When the stage gives up, the flat picture takes over and the chosen
 * site is kept.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { ScrollView, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTranslator } from '@/i18n';
import { realTimers, type TimerHandle } from '@/platform/time';
import {
  AppText,
  edgeLine,
  IconButton,
  spacing,
  useFontScale,
  useMoveFocus,
  usePalette,
} from '@/ui';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';
import { useDoseLogs } from '../hooks';
import { siteEngine } from '../injection-sites/3d/engine';
import { SiteStage } from '../injection-sites/3d/SiteStage';
import { AreaList } from '../injection-sites/flat/AreaList';
import { ChosenSite } from '../injection-sites/flat/ChosenSite';
import { SiteLegend } from '../injection-sites/flat/SiteLegend';
import { ZizuSitePicker } from '../injection-sites/flat/ZizuSitePicker';
import {
  areaOfSite,
  isInjectionSite,
  lastInjectionSite,
  placeLabel,
} from '../injection-sites/places';
import type { InjectionSite } from '../records';

/**
 * Milliseconds for which the legend is told of a tap on the navel.
 */
const NAVEL_MS = 1600;

/** Where the injection went, shown on Zizu; the dose log gets the answer. */
export const InjectionSiteScreen = ({ navigation, route }: RouteProps<'InjectionSite'>) => {
  const { t } = useTranslator();
  const { medicationId, site: opened, editing } = route.params;
  // The parameter only sets the start, and a value that is not a known site starts the screen with
  // none chosen.
  const [site, setSite] = useState(isInjectionSite(opened) ? opened : null);
  // Goes from true to false at most once: nothing on this screen turns 3D back on.
  const [is3D, set3D] = useState(siteEngine.use3d);
  const [isNavelTapped, flashNavel] = useFlash(NAVEL_MS);
  const logs = useDoseLogs(medicationId);
  // No last site is marked while an existing entry is being changed, since that entry's own site
  // could turn up as the last one.
  const last = editing ? null : lastInjectionSite(logs);
  const area = site && areaOfSite(site);

  // List and card take each other's place, with the control that was pressed.
  const [answer, moveFocus] = useMoveFocus(site ? 'title' : 'control');
  // For changes that swap the list and the card: the pressed control disappears, so focus has to
  // move. The flat view calls `setSite` directly, because its list and picture stay in place.
  const change = (next: InjectionSite | null) => {
    setSite(next);
    moveFocus();
  };

  // The flat text is the same with or without a site; in 3D it changes with the choice. It sits in
  // a polite live region, so a screen reader announces the change.
  const hint = () => {
    if (!is3D) return t('medication.site3d.hintFlat');
    return t(site ? 'medication.site3d.hintChosen' : 'medication.site3d.hint');
  };
  // Merging keeps the other parameters of the dose log below, such as `logId` and `scheduledFor`,
  // so its key stays the same and the half-filled form survives. The wrapper object is new on each
  // confirmation, which makes picking the same site twice still count as a new answer.
  const confirm = () =>
    navigation.popTo('DoseLog', { medicationId, picked: { site } }, { merge: true });

  // Where the window cannot hold both, the words go below the figure, which must be in sight.
  const wordsFirst = useWindowDimensions().height >= ROOMY_HEIGHT * useFontScale();
  // Built once and placed either above or below the figure. At normal text size a window 850 high
  // is over the limit of 800 and puts the words first; at 1.5 times the size the limit is 1200 and
  // they go below. The note on the flat picture appears only where the engine offers 3D but this
  // screen has dropped it.
  const words = (
    <>
      <SiteLegend area={area} last={last} isNavelTapped={isNavelTapped} isShort={is3D} />
      {!is3D && siteEngine.use3d && (
        <AppText variant="caption" tone="muted" style={{ textAlign: 'center' }}>
          {t('medication.site3d.flatNote')}
        </AppText>
      )}
    </>
  );

  return (
    <Frame
      footer={
        <View ref={answer} style={{ gap: spacing.sm }}>
          {(!is3D || !site) && (
            <AreaList selected={site} onSelect={is3D ? change : setSite} bleed={EDGE} />
          )}
          {site && (
            <ChosenSite
              site={site}
              isSpoken={is3D}
              onAgain={() => change(null)}
              onConfirm={confirm}
            />
          )}
        </View>
      }
    >
      <View style={HEADER}>
        <IconButton
          icon="chevronBack"
          kind="plain"
          accessibilityLabel={t('medication.site3d.close')}
          onPress={() => goBackOrHome(navigation)}
          testID="site-back"
        />
        <View style={{ flex: 1 }}>
          <AppText variant="title" accessibilityRole="header">
            {t('medication.log.site')}
          </AppText>
          <AppText tone="muted" aria-live="polite" testID="site-hint">
            {hint()}
          </AppText>
        </View>
      </View>
      {wordsFirst && words}
      {is3D ? (
        <View style={STAGE}>
          <SiteStage
            site={site}
            last={last}
            onSelect={change}
            onNavel={flashNavel}
            onGiveUp={() => set3D(false)}
          />
        </View>
      ) : (
        <View style={{ paddingBottom: spacing.md }}>
          <ZizuSitePicker
            selected={site}
            last={last}
            onSelect={setSite}
            onNavel={flashNavel}
            label={(each) => placeLabel(t, each)}
          />
        </View>
      )}
      {!wordsFirst && <View style={{ gap: 12, paddingBottom: spacing.md }}>{words}</View>}
    </Frame>
  );
};

/** A page as high as the screen at least, so that the figure gets all that the texts leave. */
const Frame = ({ children, footer }: { children: ReactNode; footer: ReactNode }) => {
  const { bg, line } = usePalette();
  // The insets are added to the padding at both ends, and the footer stands outside the scroll
  // view so that the answer stays in sight.
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View style={{ flex: 1, backgroundColor: bg }} testID="injection-site">
      <ScrollView
        style={{ flex: 1 }}
        contentContainerStyle={[CONTENT, { paddingTop: spacing.md + top }]}
      >
        {children}
      </ScrollView>
      <View style={[FOOTER, { paddingBottom: spacing.sm + bottom, ...edgeLine('top', line) }]}>
        {footer}
      </View>
    </View>
  );
};

/** True for a while after each call. */
const useFlash = (lengthMs: number): [isOn: boolean, flash: () => void] => {
  const [isOn, setOn] = useState(false);
  const timer = useRef<TimerHandle>(undefined);
  // Reads the ref when it is called, so the copy that the effect keeps from the first render still
  // clears the newest timer.
  const stop = () => realTimers.clear(timer.current);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the screen goes
  useEffect(() => stop, []);
  const flash = () => {
    // Without this, a second tap 1000 ms after the first would go dark at 1600 ms, when the first
    // timer ends, instead of at 2600 ms.
    stop();
    setOn(true);
    timer.current = realTimers.set(() => setOn(false), lengthMs);
  };
  return [isOn, flash];
};

/**
 * Padding of the page. The stage takes the same amount as a negative margin to reach the screen's
 * edges, so the two must stay equal.
 */
const EDGE = 20;

/** With text of the usual size. */
const ROOMY_HEIGHT = 800;

/**
 * Growing to the full height is what gives the stage, with its `flex: 1`, any spare room to fill.
 */
const CONTENT: ViewStyle = { flexGrow: 1, paddingHorizontal: EDGE, gap: 12 };

const HEADER: ViewStyle = { flexDirection: 'row', alignItems: 'center', gap: 14 };

// Wide as the screen, and never too small to touch: large texts let the page scroll instead.
const STAGE: ViewStyle = { flex: 1, minHeight: 260, marginHorizontal: -EDGE };

const FOOTER: ViewStyle = { paddingHorizontal: EDGE, paddingTop: spacing.sm };
