import { useState } from 'react';
import type { ServiceResult } from '#core/records/result.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** What waits in QuickBooks to be imported. `lookAgain` asks anew, and nothing of the former answer stays in view. */
export function useWaiting<Answer extends object>(preview: (signal: AbortSignal) => Promise<ServiceResult<Answer>>) {
  const [attempt, setAttempt] = useState(0);
  const waiting = useRequest(String(attempt), preview);
  return { waiting, lookAgain: () => setAttempt((now) => now + 1) };
}
