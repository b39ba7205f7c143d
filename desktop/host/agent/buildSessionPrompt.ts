import type { TaskBrief } from '#core/desktop/agent.ts';
import { dropUnseen } from '../../agent-tools/dropUnseen.ts';
import { visibleText } from './visibleText.ts';

const PLAN = `## Instructions (PLAN MODE — do NOT make code changes)
1. Read the codebase to understand the current state
2. Analyze what needs to be done for this task
3. Use the post_message tool to post a detailed implementation plan to the task chat, including:
   - Which files need to be created or modified
   - The approach you would take
   - Any risks or questions for the team
   - Estimated complexity
4. Check get_messages for any team feedback on your plan
5. Do NOT edit any files, create commits, or change task status
6. Post your plan and stop`;

const EXECUTE = `## Instructions
1. First, use get_messages to check if the team has posted any implementation plans, feedback, or additional context in the task chat
2. Read the codebase to understand the current state
3. Implement the changes described in the task (and follow any approved plan from chat if one exists)
4. Use the post_message tool to update the team on your progress (write in markdown — it gets converted to HTML)
5. Periodically use get_messages to check for new instructions or feedback from team members. Adjust your approach if needed.
6. When done, create a git commit with your changes
7. Use update_task_status to mark the task as "turned_in"
8. Post a final summary message describing what you did`;

/** What an agent is told to do. */
export function buildSessionPrompt(task: TaskBrief & { readonly taskId: string }, isPlan: boolean): string {
  const note = visibleText(task.note);
  const lines = [
    `You are working on task "${task.title}" for project "${task.projectName || 'unknown'}".`,
    '',
    '## Task Description',
    visibleText(task.detail) || '(no description)',
    '',
    ...(note ? ['## Notes', note, ''] : []),
    `## Current Status: ${task.status || 'open'}`,
    `## Priority: ${task.priority || 'none'}`,
    `## Branch: ${task.branchName || '(none)'}`,
    `## Due Date: ${task.dueDate || '(none)'}`,
    `## Task ID: ${task.taskId}`,
    '',
  ].map((line) => line.replace(/\s+/g, ' ')); // a line break in a title could begin a heading of its own
  return dropUnseen([...lines, isPlan ? PLAN : EXECUTE].join('\n'));
}
