import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { Link, MemoryRouter, Route, Routes } from 'react-router';
import { ErrorBoundary } from '#core/feedback/ErrorBoundary.tsx';
import { PageFailed } from './PageFailed.tsx';

vi.mock('#core/errors/reportBrokenArea.ts', () => ({ reportBrokenArea: vi.fn() }));

function Broken(): never {
  throw new Error('boom');
}

test('a broken page stands in the way of no other', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  render(
    <MemoryRouter initialEntries={['/broken']}>
      <Link to="/tasks">Tasks</Link>
      <ErrorBoundary fallback={(failure) => <PageFailed {...failure} />}>
        <Routes>
          <Route path="/broken" element={<Broken />} />
          <Route path="*" element="Another page" />
        </Routes>
      </ErrorBoundary>
    </MemoryRouter>,
  );
  expect(screen.getByRole('alert').textContent).toContain('Whoops, something went wrong.');
  await userEvent.click(screen.getByText('Tasks'));
  expect(screen.queryByRole('alert')).toBeNull();
  expect(screen.getByText('Another page')).toBeTruthy();
});
