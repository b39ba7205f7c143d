/*
 * Checks what the closed client dropdown reads for no client, a known one and an id that the store
 * does not hold.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { ClientFilter } from './ClientFilter.tsx';

test.each([
  ['', 'Select Client'],
  ['c7', 'Birch & Co'],
  ['deleted', 'One client'],
])('with the client "%s" it reads "%s"', (client, text) => {
  // "deleted" is not in the store, so it gets the general wording.
  const clients = [sampleClient({ id: 'c7', name: 'Birch & Co' })];
  renderInApp(<ClientFilter client={client} onChange={vi.fn()} onlyActive onOnlyActive={vi.fn()} />, {
    state: { clients },
  });
  expect(screen.getByRole('combobox').textContent).toBe(text);
});
