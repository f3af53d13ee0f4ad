// Runs on the audio thread. Only levels leave it, and no sample is kept.
import { LEVEL_MS, type Level } from './types';

declare const sampleRate: number;
declare const registerProcessor: (name: string, processor: unknown) => void;
declare const AudioWorkletProcessor: new () => { readonly port: MessagePort };

const SAMPLES_PER_LEVEL = Math.round((sampleRate * LEVEL_MS) / 1000);

class LevelProcessor extends AudioWorkletProcessor {
  private count = 0;
  private energy = 0;

  process(inputs: Float32Array[][]): boolean {
    for (const sample of inputs[0]?.[0] ?? []) {
      this.energy += sample * sample;
      this.count += 1;
      if (this.count === SAMPLES_PER_LEVEL) this.post();
    }
    return true;
  }

  private post(): void {
    const db = this.energy > 0 ? 10 * Math.log10(this.energy / this.count) : null;
    // Stamped here: a busy page reads its messages late.
    this.port.postMessage({ at: Date.now(), db } satisfies Level);
    this.count = 0;
    this.energy = 0;
  }
}

registerProcessor('levels', LevelProcessor);
