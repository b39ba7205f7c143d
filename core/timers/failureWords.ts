/**
 * The sentences for a timer that could not be started, stopped or resumed.
 */
export const NOT_STARTED = 'Failed to start timer. Please try again.';
export const NOT_STOPPED = 'Failed to stop timer. Please try again.';
export const NOT_RESUMED = 'Failed to resume timer. Please try again.';
