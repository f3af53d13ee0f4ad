/*
 * Chooses between two seeds and keeps the switch for it twice: in state, for rendering, and in the
 * local database, from which the next mount starts.
 */
import { useMemo, useState } from 'react';
import { deleteLocal, getLocal, setLocal } from '@/data/local-keys';
import { useBodySeed, useBodyService } from '../hooks';
import { loadDraftBodySeed, parseDraftBodySeed } from '../params/draft';

/** The released parameters; where that is allowed and switched on, a draft that fills their gap. */
export const useReportSeed = (allowPreview = false) => {
  const { db } = useBodyService();
  const released = useBodySeed();
  const [previewOn, setPreviewOn] = useState(() => allowPreview && getLocal(db, KEY) === '1');
  // A missing seed counts as a gap too. Where bodyFat is there, the draft is not even loaded.
  const wantsDraft = allowPreview && !released?.bodyFat;
  const draft = useMemo(
    () => (wantsDraft ? parseDraftBodySeed(loadDraftBodySeed()) : null),
    [wantsDraft],
  );
  return {
    seed: previewOn && draft ? draft : released,
    draftAvailable: draft !== null,
    previewOn,
    // Off is stored as no key at all, since the first read looks for '1'.
    setPreview: (isOn: boolean) => {
      if (isOn) setLocal(db, KEY, '1');
      else deleteLocal(db, KEY);
      setPreviewOn(isOn);
    },
  };
};

const KEY = 'body.preview_draft_seed';
