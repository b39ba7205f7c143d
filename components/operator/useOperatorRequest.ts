import { useState } from 'react';
import type { ServiceResult } from '#core/records/result.ts';
import { type RequestState, useRequest } from '#ui/loading/useRequest.ts';

interface OperatorRequest<T extends object> extends RequestState<T> {
  /** The server takes the person for no operator. */
  readonly isRefused: boolean;
}

/** `useRequest` for what operators alone may see. A refusal is no failure that could be tried again. */
export function useOperatorRequest<T extends object>(
  key: string,
  send: (signal: AbortSignal) => Promise<ServiceResult<T>>,
  failureText: string,
): OperatorRequest<T> {
  const [isRefused, setIsRefused] = useState(false);
  const request = useRequest<T>(key, async (signal) => {
    const answer = await send(signal);
    if (answer.success) {
      if (!signal.aborted) setIsRefused(false);
      return answer;
    }
    const isShutOut = Number(answer.status) === 403 || /superadmin|denied/i.test(answer.message ?? '');
    if (isShutOut && !answer.signedOut && !signal.aborted) setIsRefused(true);
    return { ...answer, message: answer.message || failureText };
  });
  return { ...request, isRefused };
}
