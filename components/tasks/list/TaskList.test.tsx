import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { TaskList } from './TaskList.tsx';

const task = (id: string, fields = {}) => sampleTask({ id, title: `Task ${id}`, project_id: 'b1', ...fields });
const projects = [sampleProject({ id: 'b1', name: 'Trail finder', acronym: 'KES' })];

test('groups name their client and project; an empty list says so', () => {
  const { rerender } = renderInApp(
    <TaskList tasks={{ 'Kestrel - Trail finder': [task('1')] }} sortType="sort-project" />,
    { state: { projects } },
  );
  expect(screen.getByRole('heading').textContent).toBe('KESKestrel• Trail finder');
  rerender(<TaskList tasks={{ '3 days': [task('1')] }} sortType="sort-newest" />);
  expect(screen.getByRole('heading').textContent).toBe('3 days ago');
  rerender(<TaskList tasks={{ '3 days': [] }} sortType="sort-newest" />);
  expect(screen.getByText('No data available')).toBeTruthy();
});
