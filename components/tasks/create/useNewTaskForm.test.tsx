/*
 * Puts a message, a begun text and a file into the client's room of a new task, changes the task's
 * project, and expects all three in the room of the person's own company and none left behind.
 */
import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { MY_COMPANY_ID } from '#testing/samples/person.ts';
import { pendingFiles } from '../../chat/composer/files/pendingFiles.ts';
import { draftPlace, keepText, useMessageDraft } from '../../chat/composer/useMessageDraft.ts';
import { useNewTaskForm } from './useNewTaskForm.ts';

test("what is written to a client stays with the team when the task goes to another client's project", () => {
  const { result } = renderHookInApp(() => {
    const { form, change } = useNewTaskForm('p1');
    const own = draftPlace('task', form.id, MY_COMPANY_ID);
    return { form, change, own, begun: useMessageDraft(own).text };
  });
  const message = { id: 'm1', text: 'Your price', attachments: [], at: 0 };
  act(() => result.current.change({ messages: [{ ...message, room: 'client' }] }));
  // The place hangs on the form's id. The first change wrote that id into the draft, so the second
  // one moves things out of this very place.
  const ofClient = draftPlace('task', result.current.form.id, 'client');
  act(() => {
    keepText(ofClient, 'Less for you');
    pendingFiles.add(ofClient, [new File(['1'], 'price.csv')]);
  });
  // Only a different project id sets off the move; another change with p1 would leave the client's
  // room as it is.
  act(() => result.current.change({ project_id: 'p2' }));

  const { form, own, begun } = result.current;
  expect(form.messages).toEqual([{ ...message, room: MY_COMPANY_ID }]);
  expect([begun, pendingFiles.at(own).files.length, pendingFiles.at(ofClient).files.length]).toEqual([
    'Less for you',
    1,
    0,
  ]);
});
