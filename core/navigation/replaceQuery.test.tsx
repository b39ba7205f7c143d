import { act, render, screen } from '@testing-library/react';
import { BrowserRouter, useSearchParams } from 'react-router';
import { expect, test } from 'vitest';
import { replaceQuery } from './replaceQuery.ts';

function Tab() {
  const [query] = useSearchParams();
  return <output>{query.get('tab')}</output>;
}

test('the router knows of a changed query', async () => {
  history.replaceState(null, '', '/finances?tab=1');
  render(
    <BrowserRouter>
      <Tab />
    </BrowserRouter>,
  );
  act(() => replaceQuery((query) => query.set('tab', '2')));
  expect(screen.getByRole('status').textContent).toBe('2');
});
