import { onLocalDataCleared } from '@/data/account';
import type { AiService } from '@/data/ai';
import type { ObservableStore } from '@/platform/observable';
import type { AuthState } from '../services/state';
import type { AppDeps } from './deps';
import { type Running, whileRunning } from './lifecycle';

/** Learns what the server's models can do, and tells it of withdrawals that it has not confirmed. */
export const followServerAi = (
  ai: AiService,
  authStore: ObservableStore<AuthState>,
  { subscribeForeground, subscribeOnline }: AppDeps,
): Running =>
  whileRunning(() => {
    void ai.refreshOffers();
    return [
      authStore.subscribe(ai.resendWithdrawals),
      onLocalDataCleared(ai.refreshOffers),
      subscribeForeground?.(ai.refreshOffers),
      subscribeForeground?.(ai.resendWithdrawals),
      subscribeOnline?.(ai.resendWithdrawals),
    ];
  });
