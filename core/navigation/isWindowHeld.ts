/** Whether the browser would ask now before the page goes: something is being saved, or a file waits to be sent. */
export const isWindowHeld = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
