import { act, screen } from '@testing-library/react';
import { useSearchParams } from 'react-router';
import { expect, test } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { replaceQuery } from './replaceQuery.ts';

function Tab() {
  const [query] = useSearchParams();
  return <output>{query.get('tab')}</output>;
}

test('the router knows of a changed query', async () => {
  renderInApp(<Tab />, { path: '/finances?tab=1' });
  act(() => replaceQuery((query) => query.set('tab', '2')));
  expect(screen.getByRole('status').textContent).toBe('2');
});
