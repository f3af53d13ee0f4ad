/*
 * Lays out the dish name and, below it, either the photo controls or a note that leads to the
 * consent screen. The parent owns both the name and the `estimate`, and the controls draw whatever
 * state that estimate is in: waiting, failed, camera open or ready to start. Their buttons only
 * call the estimate, whose next state then changes the view.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { useCamera } from '@/platform/camera';
import { AppText, Button, Card, SectionLabel, TextField, useFocusAfter } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { useFoodText } from '../components/useFoodText';
import { useNutritionService } from '../hooks';
import { CaptureView } from './CaptureView';
import { type PhotoEstimate, usePhotoRoute } from './hooks';
import { DISH_NAME_MAX } from './service';
import { PickButton, ScanFailed, ScanWaitText } from './stages';

type PlatePhotoProps = {
  estimate: PhotoEstimate;
  dishName: string;
  onDishName: (name: string) => void;
};

/** The photo way of the meal analysis. */
export const PlatePhoto = ({ estimate, dishName, onDishName }: PlatePhotoProps) => {
  const { t } = useFoodText();
  const navigation = useNavigation();
  // The other results of `usePhotoRoute` show the note, so the controls appear only once consent
  // is given.
  const isAllowed = usePhotoRoute() === 'FoodScan';
  // Set on the wrapper, which stays mounted while the controls inside it are swapped. A ref on a
  // button would be lost with the button when the state changes.
  const place = useRef<View>(null);
  useFocusAfter(estimate.state.kind, place, 'control');
  return (
    <>
      <TextField
        label={t('nutrition.analysis.dishName')}
        placeholder={t('nutrition.analysis.dishExample')}
        value={dishName}
        onChangeText={onDishName}
        maxLength={DISH_NAME_MAX}
        testID="analysis-dish"
      />
      <SectionLabel>{t('nutrition.analysis.photo')}</SectionLabel>
      {isAllowed ? (
        <View ref={place}>
          <Card>
            <AppText tone="muted">{t('nutrition.analysis.photoHint')}</AppText>
            <Controls estimate={estimate} />
          </Card>
        </View>
      ) : (
        <Card tone="note">
          <AppText>{t('nutrition.analysis.noScan')}</AppText>
          <Button
            kind="secondary"
            label={t('nutrition.scan.consent.title')}
            onPress={() => navigation.navigate('FoodScanConsent')}
          />
        </Card>
      )}
    </>
  );
};

const Controls = ({ estimate }: { estimate: PhotoEstimate }) => {
  const { t } = useFoodText();
  const { camera } = useNutritionService().device;
  const { isPresent, permission } = useCamera(camera);
  const { state } = estimate;
  // The two early returns come after the hooks, which must run in the same order on each render.
  // While a photo is uploading, neither the camera nor the picker is offered, so no second one can
  // be started here.
  if (state.kind === 'uploading') return <ScanWaitText />;
  if (state.kind === 'error') return <ScanFailed failure={state} estimate={estimate} />;

  const openCamera = async () => {
    // Asks only if permission is not granted yet. After a refusal, or without a camera, the state
    // stays as it was.
    if (permission === 'granted' || (await camera?.requestPermission())) estimate.show('camera');
  };
  // Both are needed: if the permission goes away while the state is still `camera`, the preview
  // closes and the button to open it comes back.
  const isOpen = state.kind === 'camera' && permission === 'granted';
  // Picking a photo stays possible when the camera is denied or absent.
  return (
    <>
      {isOpen && <CaptureView estimate={estimate} />}
      {!isOpen && isPresent && (
        <Button
          icon="camera"
          label={t('nutrition.analysis.takePhoto')}
          onPress={openCamera}
          testID="analysis-camera"
        />
      )}
      {isPresent && permission === 'denied' && (
        <AppText tone="muted">{t('nutrition.camera.denied')}</AppText>
      )}
      <PickButton estimate={estimate} />
    </>
  );
};
