/**
 * Whether the browser would ask now before the page goes: something is being saved, or a file waits to be sent. Changes that
 * wait for more of their kind are sent by this, as they would be then.
 */
export const isWindowHeld = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
