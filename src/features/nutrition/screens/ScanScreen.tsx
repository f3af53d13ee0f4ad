/*
 * Turns one photo into a list of foods to be checked and then logs them. The estimate hook reads
 * the photo and delivers its rows into this screen's state; from then on the review edits those
 * rows, and the footer converts them into items for the meal. Until there are rows, the state of
 * the estimate decides between capturing, waiting and a failure. Consent is a condition for all of
 * it.
 */
import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useConsent } from '@/app/services';
import { useTranslator } from '@/i18n';
import { useCamera } from '@/platform/camera';
import {
  AppText,
  Button,
  Card,
  FormFooter,
  InfoNote,
  Screen,
  ScreenHeader,
  useFocusAfter,
} from '@/ui';
import type { RouteProps } from '@/ui/navigation';
import { useAddAndLeave } from '../add/useAddAndLeave';
import { EstimateChip } from '../components/lines';
import { useNutritionService } from '../hooks';
import { CaptureView } from '../photo/CaptureView';
import { type PhotoEstimate, usePhotoEstimate } from '../photo/hooks';
import { ReviewRow } from '../photo/ReviewRow';
import { itemFromReview, type ReviewItem, reviewItems } from '../photo/review';
import { CONSENT_PURPOSE } from '../photo/service';
import { PickButton, ScanFailed, ScanWaitText } from '../photo/stages';

/** From one photo to foods that the person has checked, for the meal below this screen. */
export const ScanScreen = ({ navigation }: RouteProps<'FoodScan'>) => {
  const { t } = useTranslator();
  const { isAllowed } = useConsent(CONSENT_PURPOSE);
  // Null until a photo has been read. An empty list is something else: it still counts as a
  // review, so removing the last row does not lead back to the camera.
  const [rows, setRows] = useState<readonly ReviewItem[] | null>(null);
  const { errors, add } = useAddAndLeave();
  // Replaces this screen, as the consent page does on its way here, so the two do not pile up on
  // the stack. It serves both the button below and the hook when consent turns out to be required.
  const toConsent = () => navigation.replace('FoodScanConsent');
  const estimate = usePhotoEstimate({
    read: reviewItems,
    onFound: setRows,
    onConsentRequired: toConsent,
  });
  const { state } = estimate;
  const head = useRef<View>(null);
  // The control that led to the next stage, or removed a row, is gone.
  useFocusAfter(`${state.kind} ${rows?.length}`, head, 'title');

  // The order of the checks matters: consent first, then rows, then the state of the estimate.
  const content = () => {
    // Checked on each render, so consent that is withdrawn later hides even finished rows. The
    // footer tests it as well, so they cannot be added either.
    if (!isAllowed) {
      return (
        <Card tone="note">
          <AppText role="alert">{t('nutrition.scan_consent_required')}</AppText>
          <Button label={t('nutrition.scan.consent.title')} onPress={toConsent} />
        </Card>
      );
    }
    // Before the switch, because once there are rows the estimate's state no longer matters.
    if (rows) return <Review rows={rows} onChange={setRows} />;
    switch (state.kind) {
      case 'uploading':
        return (
          <Card>
            <ScanWaitText />
          </Card>
        );
      case 'error':
        return (
          <Card>
            <ScanFailed failure={state} estimate={estimate} />
            <Button
              kind="secondary"
              icon="edit"
              label={t('nutrition.manual.open')}
              onPress={() => navigation.replace('FoodManual')}
            />
          </Card>
        );
      // Any state other than uploading or error offers the capture.
      default:
        return <Capture estimate={estimate} />;
    }
  };

  return (
    <Screen
      testID="scan-screen"
      footer={
        isAllowed && rows ? (
          <FormFooter errors={errors}>
            <Button
              icon="plus"
              label={t('nutrition.scan.addToMeal')}
              onPress={() => add(rows.map(itemFromReview), 'scan')}
              testID="scan-add"
            />
          </FormFooter>
        ) : undefined
      }
    >
      <View ref={head}>
        <ScreenHeader title={t('nutrition.scan.title')} />
      </View>
      {content()}
    </Screen>
  );
};

const Capture = ({ estimate }: { estimate: PhotoEstimate }) => {
  const { t } = useTranslator();
  const { camera } = useNutritionService().device;
  const { isKnown, isPresent, permission } = useCamera(camera);
  // Until the camera is known to be present, nothing about it is shown. Picking a photo does not
  // depend on it and stays available throughout.
  const hasCamera = isKnown && isPresent;
  // A denied permission shows both the alert and the button to ask again; one not yet decided
  // shows the button alone.
  return (
    <>
      <AppText tone="muted">{t('nutrition.scan.captureHint')}</AppText>
      {hasCamera && permission === 'granted' && <CaptureView estimate={estimate} />}
      {hasCamera && permission === 'denied' && (
        <Card tone="note">
          <AppText role="alert">{t('nutrition.camera.denied')}</AppText>
        </Card>
      )}
      {hasCamera && permission !== 'granted' && (
        <Button
          icon="camera"
          label={t('nutrition.camera.allow')}
          onPress={() => camera?.requestPermission()}
          testID="camera-allow"
        />
      )}
      <PickButton estimate={estimate} />
    </>
  );
};

type ReviewProps = { rows: readonly ReviewItem[]; onChange: (rows: readonly ReviewItem[]) => void };

/**
 * Holds no state: each edit hands a new array to the parent. The row to change or remove is found
 * by object identity, so the other rows must be passed on as the same objects, not as copies.
 */
const Review = ({ rows, onChange }: ReviewProps) => (
  <>
    <EstimateChip />
    <InfoNote>{useTranslator().t('nutrition.scan.reviewHint')}</InfoNote>
    {rows.map((row) => (
      <ReviewRow
        key={row.key}
        row={row}
        onChange={(changed) => onChange(rows.map((other) => (other === row ? changed : other)))}
        onRemove={() => onChange(rows.filter((other) => other !== row))}
      />
    ))}
  </>
);
