import type { Reporter } from 'vitest/node';

/** Prints what went wrong in a test that passed only when it was tried again. */
export const tellFirstErrors: Reporter = {
  onTestCaseResult(test) {
    if (!test.diagnostic()?.flaky) return;
    for (const { message, stack = message } of test.result().errors ?? []) {
      console.warn(`\nPassed only at the second try: ${test.fullName}\n${stack}`);
    }
  },
};
