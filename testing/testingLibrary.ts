import { cleanup, configure, getConfig } from '@testing-library/react/pure';
import { afterEach, vi } from 'vitest';
import { PATIENCE_MS } from './patience.ts';

// Stands for "@testing-library/react" in our tests, so that only those that draw something pay for it.
export * from '@testing-library/react/pure';

const { setImmediate } = globalThis; // the real one, though a test stops the clock
const { asyncWrapper } = getConfig();
configure({
  asyncUtilTimeout: PATIENCE_MS,
  // What changes after an `await`, React draws in tasks of its own. On a busy machine the library's wait ends before them.
  async asyncWrapper(callback) {
    const result = await asyncWrapper(callback);
    for (let turn = 0; turn < 5; turn++) await new Promise((next) => void setImmediate(next));
    return result;
  },
});

// By this name the library finds a clock that a test has stopped, and turns it on while it waits.
Object.assign(globalThis, { jest: vi });

// Unmounts what a test has rendered.
afterEach(cleanup);
