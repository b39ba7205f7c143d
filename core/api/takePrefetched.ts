import { type Answer, fetchAnswer, WaitEnded } from './fetchAnswer.ts';

declare global {
  interface Window {
    /** Left by app/public/prefetch.js; null once that would come too late. */
    prefetched?:
      | readonly {
          readonly url: string;
          readonly authorization: string;
          readonly answer: Promise<Answer>;
        }[]
      | null;
  }
}

let prefetched = window.prefetched ?? [];
window.prefetched = null; // should that file run only now, the client asks for the same by itself

/**
 * The server's answer to a request that left before this code was there, for the first who sends the same; nothing for
 * others. Where the connection failed, it is asked for again.
 */
export function takePrefetched(url: string, init: RequestInit): Promise<Answer> | undefined {
  const taken = prefetched.find((request) => request.url === url);
  if (!taken) return undefined;
  prefetched = prefetched.filter((request) => request !== taken);
  const { authorization, answer } = taken;
  // The session was renewed or is another person's by now.
  if (authorization !== new Headers(init.headers).get('Authorization')) return undefined;
  return answer.catch((error: Error) => {
    if (error.name === 'TimeoutError') throw new WaitEnded(error);
    return fetchAnswer(url, init);
  });
}
