/*
 * Draws `OptionSearch` and `OptionList` over 2,000 options and works them by keyboard. `Picker`
 * holds the query and hands `useHighlight` the number of options left, so that field and list
 * share one highlighted position. Keys go from the search field to the hook, and Enter comes back
 * as a position in the filtered options, whose name reaches `onPick`.
 */
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { useHighlight } from '../forms/useHighlight.ts';
import { OptionList } from './OptionList.tsx';
import { OptionSearch } from './OptionSearch.tsx';

const OPTIONS = Array.from({ length: 2000 }, (_, at) => ({ id: at, name: `Project ${at}` }));

function Picker({ onPick }: { readonly onPick: (name: string) => void }) {
  const [query, setQuery] = useState('');
  const options = OPTIONS.filter(({ name }) => name.includes(query));
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(options.length, (at) => onPick(options[at]!.name));
  return (
    <>
      <OptionSearch
        placeholder="Search"
        value={query}
        onChange={(text) => {
          setQuery(text);
          // The position counts within the filtered options, so one from before the search would
          // point at another option or past the end.
          setHighlighted(0);
        }}
        onKeyDown={onKeyDown}
        listId="list"
        highlighted={highlighted}
        focusAfterMs={0}
      />
      <OptionList
        id="list"
        label="Projects"
        groups={[{ key: 'all', title: 'All', options }]}
        isChosen={({ id }) => id === 1}
        onPick={({ name }) => onPick(name)}
        highlighted={highlighted}
        height={290}
      >
        {({ name }) => name}
      </OptionList>
    </>
  );
}

test('of 2,000 options only those in view are drawn, and the arrow keys reach the others', async () => {
  const user = userEvent.setup();
  const onPick = vi.fn();
  render(<Picker onPick={onPick} />);
  expect(screen.getAllByRole('option').length).toBeLessThan(20);
  expect(screen.getByRole('option', { selected: true }).textContent).toBe('Project 1');

  const search = screen.getByRole('combobox');
  await user.click(search);
  // Two steps down from Project 0 give Project 2, so ArrowUp on the first option must stay there
  // and not wrap round to the last.
  await user.keyboard('{ArrowUp}{ArrowDown}{ArrowDown}');
  const highlighted = document.getElementById(search.getAttribute('aria-activedescendant')!);
  expect(highlighted!.textContent).toBe('Project 2');
  await user.keyboard('{Enter}1999{ArrowDown}{Enter}');
  // The query is now 19999, which no name contains: Enter must pick nothing, and `onPick` keeps
  // its two calls.
  await user.keyboard('9{Enter}');
  expect(onPick.mock.calls.flat()).toEqual(['Project 2', 'Project 1999']);
});
