/** User ids of the staff that runs the deployment. */
export const OPERATORS: readonly number[] = [3];
