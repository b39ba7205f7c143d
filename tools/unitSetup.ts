import { cleanup, configure } from '@testing-library/react';
import { afterEach, vi } from 'vitest';

// What is loaded on demand takes its time on a busy machine.
const PATIENCE_MS = 10_000;
configure({ asyncUtilTimeout: PATIENCE_MS });
const { waitFor } = vi;
vi.waitFor = (check, options = PATIENCE_MS) => waitFor(check, options);

// Unmounts what a test has rendered.
afterEach(cleanup);
