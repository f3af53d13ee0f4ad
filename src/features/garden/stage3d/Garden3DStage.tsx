/*
 * Hosts the garden's 3D page and translates between it and the props: they go in as one state
 * object, and events come back through `hear` to the callbacks. Until the page is ready a cover
 * lies over it and calls on the handle are dropped, but the latest selection is kept and sent as a
 * visit. An error from the page ends in `onGiveUp`.
 */
import { useEffect, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { View, type ViewStyle } from 'react-native';
import { useServices } from '@/app/services';
import { ZizuArt } from '@/features/companion';
import { useTranslator } from '@/i18n';
import { useReducedMotion } from '@/ui';
import { SceneCover, useSceneFeed, useSceneQuality } from '@/ui/scene3d';
import type { GardenStageProps } from '../stage';
import type { GardenKind } from '../vocabulary';
import { READY_TIMEOUT_MS } from './engine';
import { type Garden3DHandle, Garden3DView } from './Garden3DView';
import type { GardenSceneEvent, GardenSceneMessage, GardenSceneState } from './messages';

type Garden3DStageProps = GardenStageProps & {
  /** The page does not run here, or not in time. */
  onGiveUp: () => void;
};

/** The garden in 3D, with a stand-in until it is ready. It fills its parent. */
export const Garden3DStage = (props: Garden3DStageProps) => {
  const { onSelect, onArrived, onPick, onZizu, onGiveUp, ref } = props;
  const { t } = useTranslator();
  const page = useRef<Garden3DHandle>(null);
  const [isReady, setReady] = useState(false);
  const [quality, keepQuality] = useSceneQuality('garden', useServices());
  const state = useSceneState(props);
  useSceneFeed({ page, state, isReady, patienceMs: READY_TIMEOUT_MS, onLate: onGiveUp });

  // A place can be chosen while the page still loads: Zizu sets out when it is ready.
  const earlyVisit = useRef<GardenKind>(null);
  const { selected } = props;
  useEffect(() => {
    // Follows each change while the page loads, so that a selection taken back to null leaves no
    // visit behind.
    if (!isReady) earlyVisit.current = selected;
    else if (earlyVisit.current) {
      // Sent once. After that a visit comes from the handle or from a tap in the page; a changed
      // selection alone goes in with the state.
      page.current?.send({ type: 'visit', place: earlyVisit.current });
      earlyVisit.current = null;
    }
  }, [isReady, selected]);

  useImperativeHandle(ref, () => {
    // Must be made anew when `isReady` turns, or it would go on dropping messages. The page itself
    // is read from its ref at each call.
    const send = (message: GardenSceneMessage) => isReady && page.current?.send(message);
    return {
      // The page cheers by itself for a leaf that Zizu has picked, and for nothing else.
      act: (action) => action === 'drink' && send({ type: 'pose', pose: action }),
      visit: (place) => send({ type: 'visit', place }),
    };
  }, [isReady]);

  const hear = (event: GardenSceneEvent) => {
    // Nothing sets it back to false, so the cover does not return. The last branch below is the
    // one for `error`.
    if (event.type === 'ready') setReady(true);
    else if (event.type === 'visit') onSelect(event.place);
    else if (event.type === 'arrived') onArrived(event.place);
    else if (event.type === 'lawn') onSelect(null);
    else if (event.type === 'leaf') onPick({ id: event.id });
    else if (event.type === 'zizu') onZizu();
    else onGiveUp();
  };

  return (
    <View style={FILL} testID="garden-3d">
      <Garden3DView ref={page} quality={quality} onQuality={keepQuality} onMessage={hear} />
      {!isReady && (
        <SceneCover text={t('garden.loading')} testID="garden-loading">
          <ZizuArt pose="wave" width={120} height={160} animate={false} />
        </SceneCover>
      )}
    </View>
  );
};

const useSceneState = (props: GardenStageProps): GardenSceneState => {
  const { part, stages, wilt, waiting, gifts, low, selected } = props;
  const reduced = useReducedMotion();
  // Stays the same object while none of these values changes, so that a mere redraw brings no new
  // state to the feed. Of a leaf only the id and the kind go to the page.
  return useMemo(() => {
    const leaves = waiting.map(({ id, kind }) => ({ id, kind }));
    return { type: 'state', part, stages, wilt, leaves, gifts, low, reduced, selected };
  }, [part, stages, wilt, waiting, gifts, low, reduced, selected]);
};

const FILL: ViewStyle = { flex: 1 };
