/*
 * Works a whole `SearchPicker` by keyboard: `Picker` filters 2,000 options by the query, and the
 * test checks what is highlighted, picked and created. The picker owns the highlight, while the
 * query lives in `Picker` and comes back as new groups.
 */
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useMemo, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { SearchPicker } from './SearchPicker.tsx';

const OPTIONS = Array.from({ length: 2000 }, (_, at) => ({ id: at, name: `Project ${at}` }));

/**
 * Both mocks outlive a single test and are not cleared here, so another test in this file would
 * find these calls in them.
 */
const onPick = vi.fn<(name: string) => void>();
const onCreate = vi.fn<(name: string) => void>();

function Picker() {
  const [query, setQuery] = useState('');
  // `OptionList` works out its rows anew for a new `groups` array, so this one changes with the
  // query and not at other renders.
  const groups = useMemo(
    () => [{ key: 'all', title: 'All', options: OPTIONS.filter(({ name }) => name.includes(query)) }],
    [query],
  );
  return (
    <SearchPicker
      label="Projects"
      placeholder="Search"
      query={query}
      onQuery={setQuery}
      groups={groups}
      emptyText="No projects found"
      isChosen={({ id }) => id === 1}
      onPick={({ name }) => onPick(name)}
      create={{ label: 'Create', isBusy: false, onPick: () => onCreate(query) }}
      height={290}
      focusAfterMs={0}
    >
      {({ name }) => name}
    </SearchPicker>
  );
}

test('of 2,000 options only those in view are drawn, and the arrow keys reach the others', async () => {
  const user = userEvent.setup();
  render(<Picker />);
  expect(screen.getAllByRole('option').length).toBeLessThan(20);
  expect(screen.getByRole('option', { selected: true }).textContent).toBe('Project 1');

  const search = screen.getByRole('combobox');
  await user.click(search);
  await user.keyboard('{ArrowUp}{ArrowDown}{ArrowDown}');
  const highlighted = document.getElementById(search.getAttribute('aria-activedescendant')!);
  expect(highlighted!.textContent).toBe('Project 2');
  await user.keyboard('{Enter}1999{ArrowDown}{Enter}');
  // No name contains 19999, so nothing is highlighted and Enter goes to `create` with the typed
  // text.
  await user.keyboard('9{Enter}');
  expect(onPick.mock.calls.flat()).toEqual(['Project 2', 'Project 1999']);
  expect(onCreate.mock.calls.flat()).toEqual(['19999']);
});
