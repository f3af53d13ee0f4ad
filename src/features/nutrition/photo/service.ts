/*
 * Sends a meal photo to be estimated and polls the job until it is done, has failed or runs out of
 * time. A new scan and a recheck share `poll`, which starts from a job already fetched: the scan
 * gets it from its upload and has the long budget, the recheck gets it from a GET and has the
 * short one. A scan reads the consent before the upload and again before it hands out the result.
 */
import type { ConsentKeeper } from '@/data/ai';
import type { HttpRequest } from '@/data/http';
import type { IdGenerator } from '@/data/ids';
import type { SessionManager } from '@/data/session';
import type { PreparedPhoto } from '@/platform/photos';
import { type Clock, realTimers, type Timers } from '@/platform/time';
import { NutritionApiError, toNutritionError } from '../online/errors';
import { type FoodScanJob, parseScanResult } from './job';

export const CONSENT_PURPOSE = 'ai_food_scan';
export const DISH_NAME_MAX = 80;
export const SCAN_POLL_MS = 1500;
export const SCAN_TIMEOUT_MS = 180_000;
export const SCAN_RECHECK_MS = 15_000;

/** Both give the finished job, or reject with a `NutritionApiError`. */
export type PhotoEstimates = {
  /** Sends nothing unless the person is signed in and holds the consent at this moment. */
  scan: (photo: PreparedPhoto, dishName?: string | null) => Promise<FoodScanJob>;
  /** For a job whose time-out carried its `scan_id`. */
  recheckScan: (scanId: string) => Promise<FoodScanJob>;
};

type Options = {
  session: Pick<SessionManager, 'authorized'>;
  consent: ConsentKeeper;
  newId: IdGenerator;
  clock: Clock;
  timers?: Timers;
};

export const createPhotoEstimates = (options: Options): PhotoEstimates => {
  const { session, consent, newId, clock, timers = realTimers } = options;
  const request = (sent: HttpRequest) =>
    session.authorized(sent).then(parseScanResult, (error) => {
      throw toNutritionError(error);
    });
  const scanResult = (id: string) =>
    request({ method: 'GET', path: `${PATH}/${encodeURIComponent(id)}` });

  const poll = async (id: string, first: FoodScanJob, budgetMs: number) => {
    // The deadline is tested before each pause, not after it, so a job that is done at the last
    // request still counts. The wait can therefore overrun the budget by one pause and one
    // request.
    const deadline = clock().getTime() + budgetMs;
    let job = first;
    while (job.status !== 'done') {
      // `parseScanResult` sets an error exactly when the status is failed, so past this line the
      // job is pending.
      if (job.error) throw new NutritionApiError(job.error);
      if (clock().getTime() >= deadline) {
        throw new NutritionApiError('nutrition.errors.scanTimeout', { scan_id: id });
      }
      await new Promise<void>((resume) => timers.set(resume, SCAN_POLL_MS));
      job = await scanResult(id);
    }
    return job;
  };

  return {
    scan: async (photo, dishName) => {
      if (!consent.isAllowed()) throw new NutritionApiError('nutrition.scan_consent_required');
      // Taken before the upload, so that the handler below can tell whether a refusal still
      // concerns the consent this scan began with.
      const stands = consent.guard();
      try {
        const form = formOf(photo, dishName ?? '');
        const job = await request({ method: 'POST', path: PATH, form, idempotencyKey: newId() });
        // Without an id there is nothing to poll, so even a job reported as done is refused here.
        if (!job.id) throw new NutritionApiError('nutrition.scan_failed');
        const done = await poll(job.id, job, SCAN_TIMEOUT_MS);
        // The consent may have been withdrawn during the polling, and then the finished estimate
        // is not handed out.
        if (!consent.isAllowed()) throw new NutritionApiError('nutrition.scan_consent_required');
        return done;
      } catch (error) {
        const failure = toNutritionError(error);
        // A refusal says nothing about a consent that was given since.
        if (failure.key === 'nutrition.scan_consent_required' && stands()) consent.refused();
        throw failure;
      }
    },
    recheckScan: async (id) => poll(id, await scanResult(id), SCAN_RECHECK_MS),
  };
};

const PATH = '/v1/nutrition/scan';

const formOf = ({ jpegBase64 }: PreparedPhoto, dishName: string): HttpRequest['form'] => {
  // Spreading cuts by code points, so an emoji at the limit is not split into half a surrogate
  // pair. An empty name spreads to nothing below, which leaves `dish_name` out of the form.
  const name = [...dishName.trim()].slice(0, DISH_NAME_MAX).join('');
  return {
    image: { uri: `data:image/jpeg;base64,${jpegBase64}`, name: 'meal.jpg', type: 'image/jpeg' },
    ...(name && { dish_name: name }),
  };
};
