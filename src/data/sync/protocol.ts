import { bySeq, type RemoteChange } from './merge';
import type { SyncOp } from './oplog';

export type PushResult = {
  op_id: string;
  status: string;
  server_seq?: number;
  error?: string | null;
};

export type PushReply = { results: PushResult[] };

export type PullReply = {
  changes: RemoteChange[];
  next_cursor: string | null;
  has_more: boolean;
};

export type SyncApi = {
  push: (deviceId: string, ops: readonly SyncOp[], idempotencyKey: string) => Promise<PushReply>;
  pull: (cursor: string | null, limit: number) => Promise<PullReply>;
};

export type PushOutcome =
  | { kind: 'ack'; op: SyncOp; serverSeq: number }
  | { kind: 'rejected'; op: SyncOp; error: string }
  | { kind: 'unanswered'; op: SyncOp };

/** One outcome for each operation sent, in that order. What the reply leaves open stays pending. */
export const classifyPushResults = (
  sent: readonly SyncOp[],
  { results }: PushReply,
): PushOutcome[] => {
  const byId = new Map(results.map((result) => [result.op_id, result]));
  return sent.map((op) => {
    const result = byId.get(op.op_id);
    if (result?.status === 'rejected') {
      return { kind: 'rejected', op, error: result.error ?? 'sync.rejected' };
    }
    const stored = result?.status === 'applied' || result?.status === 'duplicate';
    return stored && typeof result.server_seq === 'number'
      ? { kind: 'ack', op, serverSeq: result.server_seq }
      : { kind: 'unanswered', op };
  });
};

export type RowChanges = { entity: string; entityId: string; changes: RemoteChange[] };

/** Groups in the order of their lowest sequence, the changes of each in ascending order. */
export const groupByEntity = (changes: readonly RemoteChange[]): RowChanges[] => {
  const groups = new Map<string, RowChanges>();
  for (const change of [...changes].sort(bySeq)) {
    const key = `${change.entity}\u0000${change.entity_id}`;
    const group = groups.get(key);
    if (group) group.changes.push(change);
    else {
      const { entity, entity_id: entityId } = change;
      groups.set(key, { entity, entityId, changes: [change] });
    }
  }
  return [...groups.values()];
};
