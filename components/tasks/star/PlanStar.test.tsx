/*
 * Checks that PlanStar turns an outsider away before anything is written: the press opens a
 * notice, no progress is saved, and the star is ready for another press.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { saveTaskProgress } from '#core/services/taskPeople.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { PlanStar } from './PlanStar.tsx';

// Replaces the whole module, so a save would be recorded here and not sent.
vi.mock('#core/services/taskPeople.ts', () => ({ saveTaskProgress: vi.fn() }));

test('nobody joins a project by planning one of its tasks', async () => {
  // The project's one user is 1002, and the test relies on the person that renderInApp signs in
  // being somebody else.
  const project = sampleProject({ id: 'p1', users: [{ id: 1, company_user_id: 1002, default_user_rate: null }] });
  const { user } = renderInApp(<PlanStar task={sampleTask({ project_id: 'p1' })} />, {
    state: { projects: [project] },
  });
  await user.click(screen.getByRole('button', { name: /^Plan for today/ }));
  expect(screen.getByRole('alertdialog', { name: 'Not Available!' }).textContent).toContain(
    'You are not project user.',
  );
  expect(saveTaskProgress).not.toHaveBeenCalled();
  await user.click(screen.getByRole('button', { name: 'Ok' }));
  // The refused press leaves no trace: the label still offers planning and the busy state is over.
  expect(screen.getByRole('button', { name: /^Plan for today/ }).getAttribute('aria-busy')).toBe('false');
});
