import { cleanup, configure } from '@testing-library/react';
import { afterAll, afterEach, vi } from 'vitest';

// What is loaded on demand takes its time on a busy machine.
const PATIENCE_MS = 10_000;
configure({ asyncUtilTimeout: PATIENCE_MS });
const { waitFor } = vi;
vi.waitFor = (check, options = PATIENCE_MS) => waitFor(check, options);

// By this name the Testing Library finds a clock that a test has stopped, and turns it on while it waits.
Object.assign(globalThis, { jest: vi });

// Unmounts what a test has rendered.
afterEach(cleanup);

// An import that is still under way when the next file begins takes that file's mocks for its own.
afterAll(() => vi.dynamicImportSettled());
// So nor may one begin then: a request that no test answers goes nowhere, since its failure would come late and load
// code. Files without a page have servers of their own.
if ('window' in globalThis) globalThis.fetch = () => new Promise(() => undefined);
