import { useEffect } from 'react';

/** Milliseconds. */
const DELAY = 5000;

/** Holds back what this page uploads, to show what a slow connection does. */
export function useSlowUploads(isOn: boolean): void {
  useEffect(() => {
    if (!isOn) return;
    const { fetch } = window;
    window.fetch = async (...request) => {
      if (String(request[0]).endsWith('/upload')) await new Promise((done) => void setTimeout(done, DELAY));
      return fetch(...request);
    };
    return () => void (window.fetch = fetch);
  }, [isOn]);
}
