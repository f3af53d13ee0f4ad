import { makeRoomForMicrophone } from '../feedback';
import workletUrl from './levels.worklet?worker&url';
import type { Level, OpenMicrophone } from './types';

/** Left on, each of them would falsify every level. */
const UNTOUCHED = { echoCancellation: false, noiseSuppression: false, autoGainControl: false };

export const openMicrophone: OpenMicrophone = async ({ onLevel, onEnded }) => {
  const leaveRoom = makeRoomForMicrophone();
  let stream: MediaStream;
  try {
    stream = await navigator.mediaDevices.getUserMedia({ audio: UNTOUCHED });
  } catch (error) {
    leaveRoom();
    if ((error as Error).name === 'NotAllowedError') return 'denied';
    throw error;
  }
  const tracks = stream.getTracks();
  let context: AudioContext | undefined;
  const release = () => {
    for (const track of tracks) track.stop();
    context?.close().catch(() => {});
    leaveRoom();
  };

  try {
    const audio = new AudioContext({ latencyHint: 'playback' });
    context = audio;
    await audio.audioWorklet.addModule(workletUrl);
    const levels = new AudioWorkletNode(audio, 'levels', MONO);
    levels.port.onmessage = ({ data }: MessageEvent<Level>) =>
      onLevel(tracks.some(({ muted }) => muted) ? { ...data, db: null } : data);
    // Its output is silence. Some browsers run only what leads to the loudspeaker.
    audio.createMediaStreamSource(stream).connect(levels).connect(audio.destination);
    for (const track of tracks) track.onended = onEnded;
    // A call or an alarm suspends the context, and nothing takes it up again by itself.
    const resume = () => audio.state === 'suspended' && audio.resume().catch(() => {});
    audio.onstatechange = resume;
    void resume();
    return release;
  } catch (error) {
    release();
    throw error;
  }
};

const MONO = { channelCount: 1, channelCountMode: 'explicit' } as const;
