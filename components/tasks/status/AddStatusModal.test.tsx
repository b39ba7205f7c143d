/*
 * Covers a new status from its form values to the finished dialog. The two tables check toStatus
 * and isComplete without drawing anything, both starting from one fully filled stage and changing
 * a few fields. The last test goes through the dialog itself, with a refusal first and an accepted
 * second try.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { AddStatusModal } from './AddStatusModal.tsx';
import { isComplete, toStatus, toStatusForm } from './newStatus.ts';

/**
 * Every stage field is filled, so a null in a result comes from the chosen parent and not from
 * missing input. The odd spaces show what is tidied.
 */
const STAGE = {
  ...toStatusForm(),
  title: ' Ready  to Ship ',
  nextAction: ' Verify deployment ',
  responsibility: 'deployer',
  confirmTrigger: 'human_approval',
};

// The parent decides what is kept: nothing of a stage without one, the action and who takes it
// below "hold", and the trigger as well below "done".
test.each([
  ['', { next_action: null, responsibility: null, confirm_trigger: null }],
  ['hold', { next_action: 'Verify deployment', responsibility: 'deployer', confirm_trigger: null }],
  ['done', { next_action: 'Verify deployment', responsibility: 'deployer', confirm_trigger: 'human_approval' }],
])('a status below "%s" holds what belongs to it', (parent, fields) => {
  expect(toStatus({ ...STAGE, parent })).toEqual({
    title: ' Ready  to Ship ',
    value: 'ready-to-ship',
    color: '#000000',
    visible: true,
    bucket: null,
    parent_value: parent || null,
    ...fields,
  });
});

// Blank text counts as missing, and the stage fields matter only below a parent: an empty next
// action passes with parent "" but a single space fails with "active".
test.each([
  [true, { parent: '', nextAction: '' }],
  [false, { title: '  ' }],
  [false, { parent: 'active', nextAction: ' ' }],
  [false, { parent: 'active', responsibility: '' }],
  [true, { parent: 'active' }],
])('can be added: %s, with %o', (expected, fields) => {
  expect(isComplete({ ...STAGE, ...fields })).toBe(expected);
});

test('a stage is defined by keyboard; what is refused stays in the form with the reason', async () => {
  const [onAdd, onClose] = [vi.fn(), vi.fn()];
  // Only the first call is refused; later ones return undefined, which the dialog takes as
  // accepted.
  onAdd.mockResolvedValueOnce({ message: 'There are two statuses "Shipped".' });
  const { user } = renderInApp(<AddStatusModal isOpen onAdd={onAdd} onClose={onClose} />);
  screen.getByRole('dialog', { name: 'Add Status' });
  // Typed without a click, so this also proves that the title has the focus on opening.
  await user.keyboard('Shipped');
  await user.selectOptions(screen.getByLabelText('Parent'), 'done');
  screen.getByRole('dialog', { name: 'Add Stage' });
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Add' }).disabled).toBe(true);
  await user.type(screen.getByLabelText('Next action'), 'Tell the client');
  await user.selectOptions(screen.getByLabelText('Whose action'), 'owner');
  await user.type(screen.getByLabelText('Title'), '{Enter}');
  await screen.findByText('There are two statuses "Shipped".');
  expect(onClose).not.toHaveBeenCalled();
  await user.click(screen.getByRole('button', { name: 'Add' }));
  // The trigger was never touched, so "manual" is what the form begins with.
  expect(onAdd).toHaveBeenLastCalledWith(expect.objectContaining({ value: 'shipped', confirm_trigger: 'manual' }));
  expect(onClose).toHaveBeenCalledOnce();
});
