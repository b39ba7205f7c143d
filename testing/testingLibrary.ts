import { cleanup, configure } from '@testing-library/react/pure';
import { afterEach, vi } from 'vitest';
import { PATIENCE_MS } from './patience.ts';

// Stands for "@testing-library/react" in our tests, so that only those that draw something pay for it.
export * from '@testing-library/react/pure';

configure({ asyncUtilTimeout: PATIENCE_MS });

// By this name the library finds a clock that a test has stopped, and turns it on while it waits.
Object.assign(globalThis, { jest: vi });

// Unmounts what a test has rendered.
afterEach(cleanup);
