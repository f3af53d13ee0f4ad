/*
 * Looks up a product from a barcode seen by the camera and replaces itself with that food's page.
 * The `Scan` state moves from scanning to looking up, and to an error if the lookup fails;
 * `scanAgain` leads back. `isCodeTaken` runs beside it as a lock that takes effect at once.
 * Whether the camera exists and may be used is kept apart from this state, and `content` combines
 * the two to choose what to draw.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { type PlainKey, useTranslator } from '@/i18n';
import { BarcodeView } from '@/platform/barcode/BarcodeView';
import { useCamera } from '@/platform/camera';
import {
  AppText,
  Button,
  Card,
  hairline,
  IconBadge,
  InfoNote,
  radii,
  Screen,
  ScreenHeader,
  Spinner,
  useFocusAfter,
  useLatestAnswer,
  usePalette,
  useScreenFocused,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { layout } from '../components/layout';
import { foodToJson } from '../foods/food';
import { useNutritionService } from '../hooks';
import { toNutritionError } from '../online/errors';

/**
 * Success needs no state of its own, because the screen is replaced then. The error carries a text
 * key that can be shown as it is.
 */
type Scan = { kind: 'scanning' } | { kind: 'looking_up' } | { kind: 'error'; key: PlainKey };

/** Reads a package's barcode, and gives its place to the product. */
export const BarcodeScreen = ({ navigation }: RouteProps<'FoodBarcode'>) => {
  const { t, language } = useTranslator();
  const { line, primary, surfaceSunken } = usePalette();
  const service = useNutritionService();
  const { camera } = service.device;
  const { isKnown, isPresent, permission } = useCamera(camera);
  const isInFront = useScreenFocused();
  const ask = useLatestAnswer({ untilCovered: true });
  const [scan, setScan] = useState<Scan>({ kind: 'scanning' });
  // The camera reports a code many times before the screen is drawn again.
  const isCodeTaken = useRef(false);

  const head = useRef<View>(null);
  // The buttons that start the camera are gone once it runs.
  useFocusAfter(isKnown && permission === 'granted' && scan.kind !== 'error', head, 'title');

  const lookUp = (code: string) => {
    // The lock stays on after a failed lookup as well, and only `scanAgain` opens it. A ref is
    // needed because state would still say scanning to a second report that comes before the next
    // render.
    if (isCodeTaken.current) return;
    isCodeTaken.current = true;
    setScan({ kind: 'looking_up' });
    ask(
      service.foodByBarcode(code, language),
      (food) => navigation.replace('FoodDetail', { food: foodToJson(food), method: 'barcode' }),
      (error) => setScan({ kind: 'error', key: toNutritionError(error).key }),
    );
  };
  // Both resets belong together: with the state alone the camera would run again while `lookUp`
  // ignored its codes. The function keeps its identity, so the focus listener below is not
  // registered anew at each render.
  const scanAgain = useCallback(() => {
    isCodeTaken.current = false;
    setScan({ kind: 'scanning' });
  }, []);
  // An answer that came while another screen covered this one was dropped.
  useEffect(() => navigation.addListener('focus', scanAgain), [navigation, scanAgain]);

  const byHand = (
    <Button
      kind="secondary"
      icon="edit"
      label={t('nutrition.manual.open')}
      onPress={() => navigation.replace('FoodManual')}
      testID="barcode-manual"
    />
  );
  // Without `onAgain` only entry by hand is offered, as when the device has no camera to try again
  // with.
  const failure = (key: PlainKey, onAgain?: () => void) => (
    <Card>
      <AppText role="alert">{t(key)}</AppText>
      {onAgain && (
        <Button
          kind="secondary"
          icon="camera"
          label={t('nutrition.barcode.again')}
          onPress={onAgain}
          testID="barcode-again"
        />
      )}
      {byHand}
    </Card>
  );

  // The order of the checks matters. Nothing is drawn until the camera is known, so the message
  // that it is unavailable does not flash up first. An error comes before the permission, so a
  // failure stays readable whatever the permission is.
  const content = () => {
    if (!isKnown) return null;
    if (!camera || !isPresent) return failure('nutrition.barcode.unavailable');
    if (scan.kind === 'error') return failure(scan.key, scanAgain);
    if (scan.kind === 'looking_up') {
      return (
        <Card style={layout.wideRow}>
          <Spinner color={primary} />
          <AppText role="status" style={layout.grow}>
            {t('nutrition.barcode.lookingUp')}
          </AppText>
        </Card>
      );
    }
    // A denied permission adds an alert but keeps the button that asks, and entry by hand is
    // offered in either case.
    if (permission !== 'granted') {
      return (
        <Card>
          <IconBadge icon="camera" />
          <AppText>{t('nutrition.barcode.permissionBody')}</AppText>
          {permission === 'denied' && (
            <AppText role="alert">{t('nutrition.camera.denied')}</AppText>
          )}
          <Button
            icon="camera"
            label={t('nutrition.camera.allow')}
            onPress={() => camera.requestPermission()}
            testID="camera-allow"
          />
          {byHand}
        </Card>
      );
    }
    // Reached only while scanning, with a camera present and allowed. The reader is active only
    // while this screen is in front, so a screen on top of it pauses the reading.
    return (
      <>
        <AppText tone="muted">{t('nutrition.barcode.hint')}</AppText>
        <View
          style={{
            aspectRatio: 3 / 4,
            borderRadius: radii.lg,
            borderWidth: hairline(),
            borderColor: line,
            backgroundColor: surfaceSunken,
            overflow: 'hidden',
          }}
        >
          <BarcodeView
            active={isInFront}
            onCode={lookUp}
            onError={() => setScan({ kind: 'error', key: 'nutrition.camera.failed' })}
          />
        </View>
      </>
    );
  };

  return (
    <Screen testID="barcode-screen">
      <View ref={head}>
        <ScreenHeader title={t('nutrition.barcode.title')} />
      </View>
      <InfoNote>{t('nutrition.barcode.coverage')}</InfoNote>
      {content()}
    </Screen>
  );
};
