import { CoreError } from '../gelto-core-rn/contract/error';

export function invalidArgument(field: string, reason: string): CoreError {
  return new CoreError({ variant: 'InvalidArgument', field, reason });
}

export function requirePositive(value: number, field: string): void {
  if (!(value > 0 && value < Number.POSITIVE_INFINITY)) {
    throw invalidArgument(field, 'must be above 0');
  }
}

export function requireFinite(value: number, field: string): void {
  if (!Number.isFinite(value)) throw invalidArgument(field, 'must be a finite number');
}
