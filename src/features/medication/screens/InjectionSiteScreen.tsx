import { useEffect, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useTranslator } from '@/i18n';
import { realTimers, type TimerHandle } from '@/platform/time';
import { AppText, Button, Choices, IconButton, Screen } from '@/ui';
import { goBackOrHome, type RouteProps } from '@/ui/navigation';
import { useDoseLogs } from '../hooks';
import {
  areaLabel,
  areaOfSite,
  INJECTION_AREAS,
  isInjectionSite,
  lastInjectionSite,
  placeLabel,
  siteOfArea,
} from '../injection-places';
import { SiteLegend } from '../parts/site/SiteLegend';
import { ZizuSitePicker } from '../parts/site/ZizuSitePicker';
import type { InjectionSite } from '../records';

const NAVEL_MS = 1600;

/** Where the injection went, shown on Zizu; the dose log gets the answer. */
export const InjectionSiteScreen = ({ navigation, route }: RouteProps<'InjectionSite'>) => {
  const { t } = useTranslator();
  const { medicationId, site: opened, editing } = route.params;
  const [site, setSite] = useState(isInjectionSite(opened) ? opened : null);
  const logs = useDoseLogs(medicationId);
  const last = editing ? null : lastInjectionSite(logs);
  const [isNavelTapped, flashNavel] = useFlash(NAVEL_MS);
  const area = site && areaOfSite(site);

  const confirm = () =>
    navigation.popTo('DoseLog', { medicationId, picked: { site } }, { merge: true });

  return (
    <Screen
      topInset
      testID="injection-site"
      footer={
        <View style={{ flex: 1, minWidth: 0, gap: 10 }}>
          <ScrollView horizontal showsHorizontalScrollIndicator={false}>
            <View style={{ paddingVertical: 4 }}>
              <Choices
                label={t('medication.site3d.areaList')}
                look="pill"
                options={INJECTION_AREAS.map((value) => ({ value, label: areaLabel(t, value) }))}
                selected={area ? [area] : []}
                onSelect={(chosen) => setSite(siteOfArea(chosen, null, site))}
              />
            </View>
          </ScrollView>
          {site && <Chosen site={site} onAgain={() => setSite(null)} onConfirm={confirm} />}
        </View>
      }
    >
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: 14 }}>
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
          <AppText tone="muted">{t('medication.site3d.hintFlat')}</AppText>
        </View>
      </View>
      <SiteLegend area={area} last={last} isNavelTapped={isNavelTapped} />
      <ZizuSitePicker
        selected={site}
        last={last}
        onSelect={setSite}
        onNavel={flashNavel}
        label={(each) => placeLabel(t, each)}
      />
    </Screen>
  );
};

type ChosenProps = { site: InjectionSite; onAgain: () => void; onConfirm: () => void };

const Chosen = ({ site, onAgain, onConfirm }: ChosenProps) => {
  const { t } = useTranslator();
  return (
    <View style={{ gap: 8 }}>
      <View>
        <AppText variant="heading" accessibilityRole="header">
          {placeLabel(t, site)}
        </AppText>
        <AppText variant="caption" tone="muted">
          {t('medication.site3d.sentence')}
        </AppText>
      </View>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 10 }}>
        <View style={{ flexGrow: 1 }}>
          <Button
            kind="outline"
            label={t('medication.site3d.again')}
            onPress={onAgain}
            testID="site-again"
          />
        </View>
        <View style={{ flexGrow: 1 }}>
          <Button
            icon="check"
            label={t('medication.site3d.confirm')}
            onPress={onConfirm}
            testID="site-confirm"
          />
        </View>
      </View>
    </View>
  );
};

/** True for a while after each call. */
const useFlash = (lengthMs: number): [isOn: boolean, flash: () => void] => {
  const [isOn, setOn] = useState(false);
  const timer = useRef<TimerHandle>(undefined);
  const stop = () => realTimers.clear(timer.current);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the screen goes
  useEffect(() => stop, []);
  const flash = () => {
    stop();
    setOn(true);
    timer.current = realTimers.set(() => setOn(false), lengthMs);
  };
  return [isOn, flash];
};
