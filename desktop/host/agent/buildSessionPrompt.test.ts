import { expect, test } from 'vitest';
import { buildSessionPrompt } from './buildSessionPrompt.ts';

/** Up to the numbered list of what to do. */
const beginningOf = (prompt: string) => prompt.slice(0, prompt.indexOf('1. '));

test('an agent that carries a task out is told what is known, and what to do', () => {
  const prompt = buildSessionPrompt({ taskId: 'a1', title: 'Mend the menu' }, false);
  expect(beginningOf(prompt)).toBe(`You are working on task "Mend the menu" for project "unknown".

## Task Description
(no description)

## Current Status: open
## Priority: none
## Branch: (none)
## Due Date: (none)
## Task ID: a1

## Instructions
`);
  expect(prompt).toContain('create a git commit with your changes');
});

test('an agent that plans reads the formatted texts as plain ones, and changes nothing', () => {
  const prompt = buildSessionPrompt(
    {
      taskId: 'a1',
      title: 'Mend\nthe menu',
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
  expect(beginningOf(prompt)).toBe(`You are working on task "Mend the menu" for project "Norden".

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
`);
  expect(prompt).toContain('Do NOT edit any files');
});

test.each([
  ['a<!-- b --><p>c &copy; <b>d</b>e &lt;div&gt;</p>', 'a c © de <div>'],
  ['<div style="color: red; DISPLAY : none !important">a<p>b</div>c', 'c'],
  ['<p style="text-decoration: none; display: block" title="a">b</p><p hidden>c</p>', 'b'],
  ['<i style="display:/*;*/none">a</i><i style="d\\69 splay:n\\one">b</i>', ''],
  // a hidden element ends where browsers end it
  ['<div style="display: none"><table><td></div>a</table></div><p><b style="display: none">b</p>c', ''],
  ['<details>a<summary>b<summary>c</summary></summary><summary>d</summary>e</details>f', 'b c f'],
  [
    '<style>a</style><script>b</script><template>c</template><svg><text>d</text></svg><textarea><p>e</textarea>',
    '<p>e',
  ],
  ['a\u{E0062}\u{E0063}', 'a'],
  [`a${'<b>'.repeat(5000)}b`, 'a'],
])('an agent is told what people read: %s', (detail, read) => {
  const prompt = buildSessionPrompt({ taskId: 'a1', title: 'Mend the menu', detail }, false);
  expect(prompt).toContain(`## Task Description\n${read || '(no description)'}\n\n## Current`);
});
