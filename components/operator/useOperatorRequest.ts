import { useState } from 'react';
import { asSentence } from '#core/lib/asSentence.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { type RequestState, useRequest } from '#ui/loading/useRequest.ts';

export interface OperatorRequest<T extends object> extends RequestState<T> {
  /** The server takes the person for no operator. */
  readonly isRefused: boolean;
  /** The server is being asked, at first or anew. */
  readonly isAsking: boolean;
}

/** `useRequest` for what operators alone may see. A refusal is no failure that could be tried again. */
export function useOperatorRequest<T extends object>(
  key: string,
  send: (signal: AbortSignal) => Promise<ServiceResult<T>>,
  /** Stands before the server's reason. */
  failureText?: string,
  /** The server's word for it, in any letter case, where the answer has another status than 403. */
  refusal = 'superadmin',
): OperatorRequest<T> {
  const [isRefused, setIsRefused] = useState(false);
  const [isAsking, setIsAsking] = useState(true);
  const request = useRequest<T>(key, async (signal) => {
    setIsAsking(true);
    const answer = await send(signal);
    if (signal.aborted) return answer;
    setIsAsking(false);
    if (answer.success) {
      setIsRefused(false);
      return answer;
    }
    const isShutOut = Number(answer.status) === 403 || answer.message?.toLowerCase().includes(refusal);
    if (isShutOut && !answer.signedOut) setIsRefused(true);
    const reason = answer.message && (failureText ? `${failureText} ${asSentence(answer.message)}` : answer.message);
    return { ...answer, message: reason || failureText };
  });
  return { ...request, isRefused, isAsking };
}
