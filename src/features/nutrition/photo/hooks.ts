/*
 * Takes a photo through preparation, upload and reading to a list of foods, and holds the state
 * that the screen draws. `pick` and `capture` meet in `send`, which prepares the way for `follow`;
 * `recheck` joins at `follow`, as its scan already exists. All of them wait through the same
 * `ask`, so a newer request takes the place of an older one.
 */
import { useState } from 'react';
import { useConsent, useServices } from '@/app/services';
import type { ApiErrorParams } from '@/data/http';
import type { TextKey } from '@/i18n';
import { type PreparedPhoto, pickPhoto, prepareFile } from '@/platform/photos';
import { useLatestAnswer } from '@/ui';
import { useNavigation } from '@/ui/navigation';
import { toNutritionError } from '../online/errors';
import type { FoodScanJob } from './job';
import { CONSENT_PURPOSE } from './service';

export type ScanFailure = { key: TextKey; params: ApiErrorParams };

type State = { kind: 'idle' | 'camera' | 'uploading' } | ({ kind: 'error' } & ScanFailure);

export type PhotoEstimate = ReturnType<typeof usePhotoEstimate>;

/** Where the photo way leads; null where there is none. */
export const usePhotoRoute = (): 'FoodScan' | 'FoodScanConsent' | null => {
  const { camera } = useServices().nutrition.device;
  const { isOffered, isAllowed } = useConsent(CONSENT_PURPOSE);
  // No camera or no offer hides the photo way altogether; missing consent only leads to another
  // screen first.
  if (!camera || !isOffered) return null;
  return isAllowed ? 'FoodScan' : 'FoodScanConsent';
};

type Options<Found> = {
  dishName?: string;
  /** What the screen makes of the finished job. */
  read: (job: FoodScanJob) => Found[] | Promise<Found[]>;
  /**
   * Never called with an empty list, which is shown as a failure instead.
   */
  onFound: (found: Found[]) => void;
  onConsentRequired: () => void;
};

/** From a photo to its foods. Whatever arrives after the person has left is dropped. */
export const usePhotoEstimate = <Found>(options: Options<Found>) => {
  const { photoEstimates } = useServices();
  const navigation = useNavigation();
  const [state, setState] = useState<State>({ kind: 'idle' });
  const ask = useLatestAnswer();
  const fail = (key: TextKey, params: ApiErrorParams = {}) =>
    setState({ kind: 'error', key, params });

  const follow = (job: Promise<FoodScanJob>) => {
    setState({ kind: 'uploading' });
    // `read` is part of the awaited chain, so an error thrown while reading the job is shown like
    // a failed scan.
    ask(
      job.then(options.read),
      (found) => {
        if (found.length === 0) return fail('nutrition.scan.nothingFound');
        setState({ kind: 'idle' });
        options.onFound(found);
      },
      (error) => {
        const { key, params } = toNutritionError(error);
        // Missing consent is not shown as an error: the state returns to idle and the caller is
        // told.
        if (key !== 'nutrition.scan_consent_required') return fail(key, params);
        setState({ kind: 'idle' });
        // The answer may come while another screen is in front, which must not be interrupted.
        if (navigation.isFocused()) options.onConsentRequired();
      },
    );
  };

  // A null photo and a rejected one end in the same failure. The state is left alone until
  // `follow`, so the camera view stays up while its frame is being prepared.
  const send = (photo: Promise<PreparedPhoto | null>, failure: TextKey) =>
    ask(
      photo,
      (prepared) =>
        prepared ? follow(photoEstimates.scan(prepared, options.dishName)) : fail(failure),
      () => fail(failure),
    );

  const pick = () =>
    ask(pickPhoto(), (file) => {
      // Nothing was chosen, so the state stays as it is.
      if (!file) return;
      // While a large photo is prepared, another press would drop it.
      setState({ kind: 'uploading' });
      send(prepareFile(file), 'nutrition.scan_image_invalid');
    });

  return {
    state,
    show: (kind: 'idle' | 'camera') => setState({ kind }),
    capture: (photo: Promise<PreparedPhoto | null>) => send(photo, 'nutrition.camera.failed'),
    onCameraError: () => fail('nutrition.camera.failed'),
    pick,
    recheck: (scanId: string) => follow(photoEstimates.recheckScan(scanId)),
  };
};
