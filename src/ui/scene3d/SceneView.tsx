import { type Ref, useImperativeHandle, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { unstable_createElement, View, type ViewStyle } from 'react-native';
import { realTimers } from '@/platform/time';
import {
  connectScene,
  type SceneConnection,
  type SceneFailure,
  type SceneListener,
} from './connection';
import { type QualityLevel, withQuality } from './protocol';

export type SceneHandle<Message = object> = {
  /** Lost unless the page has said that it is ready. */
  send: (message: Message) => void;
};

export type SceneViewProps<Message = object> = {
  html: string;
  /** The name under which the page takes messages. */
  receiver: string;
  /** Counts when the view is first shown; a later one never starts the page again. */
  quality: QualityLevel | null;
  onData: (text: string) => void;
  onQuality?: (level: QualityLevel) => void;
  onFailure: (failure: SceneFailure) => void;
  ref?: Ref<SceneHandle<Message>>;
  testID?: string;
};

/** Shows a 3D page that can reach nothing but this view. It fills its parent. */
export const SceneView = <Message extends object>({
  html,
  receiver,
  quality,
  onData,
  onQuality,
  onFailure,
  ref,
  testID,
}: SceneViewProps<Message>) => {
  const frame = useRef<HTMLIFrameElement>(null);
  const connection = useRef<SceneConnection>(null);
  const [start] = useState(quality);
  const page = useMemo(() => withQuality(html, receiver, start), [html, receiver, start]);

  const listener = useRef<SceneListener>({ onData, onQuality, onFailure });
  useLayoutEffect(() => {
    listener.current = { onData, onQuality, onFailure };
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new page begins a new conversation.
  useLayoutEffect(() => {
    if (!frame.current) return;
    const opened = connectScene(frame.current, receiver, realTimers, {
      onData: (text) => listener.current.onData(text),
      onQuality: (level) => listener.current.onQuality?.(level),
      onFailure: (failure) => listener.current.onFailure(failure),
    });
    connection.current = opened;
    return opened.close;
  }, [page, receiver]);

  useImperativeHandle(ref, () => ({ send: (message) => connection.current?.send(message) }), []);

  return (
    <View aria-hidden testID={testID} style={FILL}>
      {unstable_createElement('iframe', {
        ref: frame,
        srcDoc: page,
        sandbox: 'allow-scripts',
        tabIndex: -1,
        style: FRAME,
      })}
    </View>
  );
};

const FILL: ViewStyle = { flex: 1, alignSelf: 'stretch' };

// A frame whose colour scheme differs from its page's is painted white in place of transparent.
const FRAME = { flex: 1, width: '100%', borderWidth: 0, colorScheme: 'normal' };
