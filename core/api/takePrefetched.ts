import { type Answer, fetchAnswer, WaitEnded } from './fetchAnswer.ts';

declare global {
  interface Window {
    /** Left by app/public/prefetch.js; null once that would come too late. */
    prefetched?: {
      readonly url: string;
      readonly authorization: string;
      readonly answer: Promise<Answer>;
    } | null;
  }
}

let { prefetched } = window;
window.prefetched = null; // should that file run only now, the client asks for the same by itself

/**
 * The server's answer to the request that left before this code was there, for the first who sends the same; nothing for
 * others. Where the connection failed, it is asked for again.
 */
export function takePrefetched(url: string, init: RequestInit): Promise<Answer> | undefined {
  if (prefetched?.url !== url) return undefined;
  const { authorization, answer } = prefetched;
  prefetched = undefined;
  // The session was renewed or is another person's by now.
  if (authorization !== new Headers(init.headers).get('Authorization')) return undefined;
  return answer.catch((error: Error) => {
    if (error.name === 'TimeoutError') throw new WaitEnded(error);
    return fetchAnswer(url, init);
  });
}
