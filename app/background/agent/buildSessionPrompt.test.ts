import { expect, test } from 'vitest';
import { buildSessionPrompt } from './buildSessionPrompt.ts';

test('an agent that carries a task out is told what is known, and what to do', () => {
  const prompt = buildSessionPrompt({ taskId: 'a1', title: 'Mend the menu' }, false);
  expect(prompt).toBe(`You are working on task "Mend the menu" for project "unknown".

## Task Description
(no description)

## Current Status: open
## Priority: none
## Branch: (none)
## Due Date: (none)
## Task ID: a1

## Instructions
1. First, use get_messages to check if the team has posted any implementation plans, feedback, or additional context in the task chat
2. Read the codebase to understand the current state
3. Implement the changes described in the task (and follow any approved plan from chat if one exists)
4. Use the post_message tool to update the team on your progress (write in markdown — it gets converted to HTML)
5. Periodically use get_messages to check for new instructions or feedback from team members. Adjust your approach if needed.
6. When done, create a git commit with your changes
7. Use update_task_status to mark the task as "turned_in"
8. Post a final summary message describing what you did`);
});

test('an agent that plans reads the formatted texts as plain ones, and changes nothing', () => {
  const prompt = buildSessionPrompt(
    {
      taskId: 'a1',
      title: 'Mend the menu',
      projectName: 'Norden',
      detail: '<p>Tablets &amp; phones:</p><ul><li>a&nbsp;&lt;b&gt;</li></ul>\n',
      note: '<p>Ask <b>Lena</b></p>',
      status: 'in-progress',
      priority: 'high',
      branchName: 'menu',
      dueDate: '2026-03-02',
    },
    true,
  );
  expect(prompt).toBe(`You are working on task "Mend the menu" for project "Norden".

## Task Description
Tablets & phones: a <b>

## Notes
Ask Lena

## Current Status: in-progress
## Priority: high
## Branch: menu
## Due Date: 2026-03-02
## Task ID: a1

## Instructions (PLAN MODE — do NOT make code changes)
1. Read the codebase to understand the current state
2. Analyze what needs to be done for this task
3. Use the post_message tool to post a detailed implementation plan to the task chat, including:
   - Which files need to be created or modified
   - The approach you would take
   - Any risks or questions for the team
   - Estimated complexity
4. Check get_messages for any team feedback on your plan
5. Do NOT edit any files, create commits, or change task status
6. Post your plan and stop`);
});
