import { afterAll, vi } from 'vitest';
import { PATIENCE_MS } from './patience.ts';

const { waitFor } = vi;
vi.waitFor = (check, options = PATIENCE_MS) => waitFor(check, options);

// An import that is still under way when the next file begins takes that file's mocks for its own.
afterAll(() => vi.dynamicImportSettled());
// The next file in this process would have its time zone.
afterAll(() => void vi.unstubAllEnvs());
// So nor may one begin then: a request that no test answers goes nowhere, since its failure would come late and load
// code. Files without a page have servers of their own.
if ('window' in globalThis) globalThis.fetch = () => new Promise(() => undefined);

// Each change of a timer asks for it first. Most tests are about what is sent then.
vi.mock('#core/timers/newestTimer.ts', () => import('./newestTimer.ts'));
