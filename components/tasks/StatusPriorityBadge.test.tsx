import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { StatusPriorityBadge } from './StatusPriorityBadge.tsx';

test.each([
  ['high', 'high', '#f1416c20'],
  ['in-progress', 'in-progress', '#FFA50020'],
  [3, '3', ''],
  [0, '', undefined],
  ['', '', undefined],
  ['regular', '', undefined],
])('%j shows "%s"', (value, text, ground) => {
  const { container } = render(<StatusPriorityBadge value={value} />, {
    wrapper: ({ children }) => <StoreProvider store={createAppStore()}>{children}</StoreProvider>,
  });
  expect(container.textContent).toBe(text);
  expect(container.querySelector('span')?.style.backgroundColor).toBe(ground);
});
