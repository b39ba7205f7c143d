/** How long a project's bar is beside the longest, in percent. The smallest still shows. */
export const barWidth = (bytes: number, largest: number) => (largest > 0 ? Math.max(2, (100 * bytes) / largest) : 0);
