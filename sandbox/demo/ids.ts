/** For the two tests outside of this folder that still import it from here. */
export { projectId, taskId } from '../demoIds.ts';
