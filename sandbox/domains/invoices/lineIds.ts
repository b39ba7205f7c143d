/**
 * A line of an invoice is changed and taken off by its id alone, whatever it stands for. Timers have the ids below, all
 * else has ids of its own.
 */
export const FIRST_ITEM = 1_000_000_000;
export const FIRST_CONTRACT_LINE = 2_000_000_000;
export const FIRST_TASK_LINE = 3_000_000_000;
