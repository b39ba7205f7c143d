import { cleanup, configure } from '@testing-library/react';
import { afterEach } from 'vitest';

// What is loaded on demand takes its time on a busy machine.
configure({ asyncUtilTimeout: 5000 });

// Unmounts what a test has rendered.
afterEach(cleanup);
