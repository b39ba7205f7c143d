/*
 * Drives the dialog for the next work day as a person would, with the planning service mocked and
 * the clock held still. Each run resets the mock `plan`, picks a day, presses Update and compares
 * the call sent and the row then kept in the store. `onClose` is shared between the tests, so the
 * one that counts its calls resets it first.
 */
import { screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setTaskNextWorkDay } from '#core/services/taskPlanning.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME } from '#testing/samples/person.ts';
import { sampleTaskMember } from '#testing/samples/task.ts';
import NextWorkDayModal from './NextWorkDayModal.tsx';

vi.mock('#core/services/taskPlanning.ts');
const plan = vi.mocked(setTaskNextWorkDay);
const own = sampleTaskMember({ company_user_id: ME });

// Half past eleven at night is chosen on purpose: west of Greenwich the UTC date is already the
// next day, so a day counted in UTC would come out wrong there.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 10, 11, 23, 30) })); // a Wednesday
afterEach(() => void vi.useRealTimers());

const onClose = vi.fn();
const dialog = (isOpen = true) => <NextWorkDayModal isOpen={isOpen} onClose={onClose} taskUserId={own.id} />;

// From Wednesday the 11th Monday is five days off, from Sunday the 15th one day. On Monday the
// 16th the remainder is 0, which becomes 7 and gives the 23rd.
test.each([
  ['Next Monday', '2026-11-11', '2026-11-16'],
  ['Next Monday', '2026-11-16', '2026-11-23'],
  ['Next Monday', '2026-11-15', '2026-11-16'],
  ['Tomorrow', '2026-11-30', '2026-12-01'],
])('"%s" on %s is %s, chosen by keyboard', async (label, today, day) => {
  vi.setSystemTime(new Date(`${today}T23:30:00`));
  plan.mockReset().mockResolvedValue({ success: true, task_users: { ...own, next_work_day: day } });
  const { user, store } = renderInApp(dialog(), { state: { taskUsers: [own] } });
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Update' }).disabled).toBe(true);
  // The focus begins on Tomorrow though nothing is checked yet. Space checks that one, and the
  // arrow moves on to Next Monday and checks it.
  await user.keyboard(label === 'Tomorrow' ? ' ' : '{ArrowDown}');
  await user.click(screen.getByRole('button', { name: 'Update' }));
  expect(plan.mock.calls).toEqual([[own.id, day]]);
  expect(store.now().taskUsers).toEqual([{ ...own, next_work_day: day }]);
});

test('a refused day is told and closes the dialog; the next opening keeps the choice and begins with today', async () => {
  plan.mockReset().mockResolvedValue({ success: false });
  onClose.mockReset();
  const { user, rerender } = renderInApp(dialog(), { state: { taskUsers: [own] } });
  await user.click(screen.getByLabelText('Custom Date', { selector: '[type=radio]' }));
  const field = () => screen.getByLabelText<HTMLInputElement>('Custom Date', { selector: '[type=date]' });
  await user.clear(field());
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Update' }).disabled).toBe(true);
  await user.type(field(), '2026-12-24');
  await user.click(screen.getByRole('button', { name: 'Update' }));
  expect(plan.mock.calls).toEqual([[own.id, '2026-12-24']]);
  expect(onClose).toHaveBeenCalledOnce();
  expect(await screen.findByText('Failed to update next workday')).toBeTruthy();

  // The choice outlives the closing, but the date typed before does not: the field is back at
  // today.
  rerender(dialog(false));
  rerender(dialog());
  expect(screen.getByLabelText<HTMLInputElement>('Custom Date', { selector: '[type=radio]' }).checked).toBe(true);
  expect(field().value).toBe('2026-11-11');
});
