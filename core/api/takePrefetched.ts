declare global {
  interface Window {
    /** Left by app/public/prefetch.js. */
    readonly prefetched?: {
      readonly url: string;
      readonly authorization: string;
      readonly response: Promise<Response>;
      readonly abort: () => void;
    };
  }
}

/** Read once: should that file run after the client has begun, the client has asked for the same by then. */
let { prefetched } = window;

/**
 * The server's answer to the request that left before this code was there, for the first who sends the same; nothing for
 * others. Where no answer came, it is asked for again.
 */
export function takePrefetched(url: string, init: RequestInit): Promise<Response> | undefined {
  if (prefetched?.url !== url) return undefined;
  const { authorization, response, abort } = prefetched;
  prefetched = undefined;
  // The session was renewed or is another person's by now.
  if (authorization !== new Headers(init.headers).get('Authorization')) return undefined;
  init.signal?.addEventListener('abort', abort);
  return response.catch(() => fetch(url, init));
}
