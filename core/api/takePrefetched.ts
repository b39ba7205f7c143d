declare global {
  interface Window {
    /** Left by app/public/prefetch.js. */
    prefetched?: {
      readonly url: string;
      readonly authorization: string;
      readonly response: Promise<Response>;
      readonly abort: () => void;
    };
  }
}

/**
 * What the server answers to the request that left before this code was there, for the first who sends the same; nothing
 * for others. Asks again where no answer came.
 */
export function takePrefetched(url: string, init: RequestInit): Promise<Response> | undefined {
  const { prefetched } = window;
  if (prefetched?.url !== url) return undefined;
  delete window.prefetched;
  // The session was renewed or is another person's by now.
  if (prefetched.authorization !== new Headers(init.headers).get('Authorization')) return undefined;
  init.signal?.addEventListener('abort', prefetched.abort);
  return prefetched.response.catch(() => fetch(url, init));
}
