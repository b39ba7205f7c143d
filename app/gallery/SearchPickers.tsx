/*
 * Shows a picker that searches its options remotely, once working and once failing. The chosen
 * harbour lives in the outermost component and travels down through the dropdown to the menu; a
 * pick travels back up, closing the panel on its way. The menu holds the search text, and the
 * trimmed text is what identifies the request. The server is a short pause followed by a filter
 * over a constant list.
 */
import { ChevronDown } from 'lucide-react';
import { useMemo, useState } from 'react';
import { SearchPicker } from '#ui/lists/SearchPicker.tsx';
import { pause } from '#ui/loading/pause.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { DropdownButton } from '#ui/overlay/DropdownButton.tsx';
import { Specimen } from './Specimen.tsx';

interface Harbour {
  readonly id: string;
}

const HARBOURS: readonly Harbour[] = ['Bergen', 'Esbjerg', 'Göteborg', 'Kiel', 'Malmö', 'Oslo', 'Stavanger'].map(
  (id) => ({ id }),
);

export default function SearchPickers() {
  return (
    <Specimen label="Options from the server, with none and a new one; a search that fails" className="flex gap-2">
      <ChosenHarbour label="Harbour" />
      <ChosenHarbour label="Lost harbour" isFailing />
    </Specimen>
  );
}

function ChosenHarbour(props: { readonly label: string; readonly isFailing?: boolean }) {
  const [chosen, setChosen] = useState<string>();
  return <HarbourPicker {...props} chosen={chosen} onChoose={setChosen} />;
}

interface HarbourPickerProps {
  readonly label: string;
  readonly chosen: string | undefined;
  readonly onChoose: (harbour: string | undefined) => void;
  /**
   * Makes each search in the menu fail, whatever is typed.
   */
  readonly isFailing?: boolean;
}

/**
 * Holds no choice of its own: the caller passes it in and gets the new one back, with undefined
 * for no harbour.
 */
export function HarbourPicker({ label, chosen, onChoose, isFailing = false }: HarbourPickerProps) {
  return (
    <DropdownButton
      aria-label={label}
      className="tlm-form-input input-sm flex w-50 items-center gap-2 text-left"
      panelLabel="Harbours"
      panelClassName="tlm-menu w-[250px]"
      panel={(close) => (
        <HarbourMenu
          chosen={chosen}
          isFailing={isFailing}
          onChoose={(harbour) => {
            // Each way of choosing comes through here, be it a found harbour, none or a new one,
            // so all of them close the panel.
            close();
            onChoose(harbour);
          }}
        />
      )}
    >
      <span className="flex-1 truncate">{chosen ?? 'No harbour'}</span>
      <ChevronDown className="tlm-i tlm-i-12 text-field" />
    </DropdownButton>
  );
}

interface HarbourMenuProps {
  readonly chosen: string | undefined;
  readonly isFailing: boolean;
  readonly onChoose: (harbour: string | undefined) => void;
}

function HarbourMenu({ chosen, isFailing, onChoose }: HarbourMenuProps) {
  const [query, setQuery] = useState('');
  // Trimmed before it becomes the key, so "Oslo" with a space behind it asks for the same as
  // "Oslo".
  const typed = query.trim();
  const request = useRequest<{ readonly found: readonly Harbour[] }>(typed, async (signal) => {
    // Stands for the way to the server; it is given the request's signal, so that it can end early
    // when the request is dropped.
    await pause(400, signal);
    if (isFailing) return { success: false, message: 'The harbours could not be loaded.' };
    // Matches any part of the name in either case: "ER" finds Bergen, Esbjerg and Stavanger, and
    // an empty search finds all seven.
    return { success: true, found: HARBOURS.filter(({ id }) => id.toLowerCase().includes(typed.toLowerCase())) };
  });
  // Falls back on the previous answer while the present one has no data, so the list needn't go
  // empty between two searches.
  const found = (request.data ?? request.previous)?.found;
  // Looks at the present answer alone: an older empty one must not offer to create a harbour that
  // the running search may yet find. A created name becomes the choice but doesn't join the list.
  const isNew = typed !== '' && request.data?.found.length === 0;
  return (
    <SearchPicker
      label="Harbours"
      placeholder="Search harbours..."
      query={query}
      onQuery={setQuery}
      groups={useMemo(() => [{ key: 'found', options: found ?? [] }], [found])}
      request={request}
      emptyText="No harbours found"
      isChosen={({ id }) => id === chosen}
      onPick={({ id }) => onChoose(id)}
      none={{ label: 'No harbour', isChosen: chosen === undefined, onPick: () => onChoose(undefined) }}
      create={isNew ? { label: `Create "${typed}"`, isBusy: false, onPick: () => onChoose(typed) } : undefined}
      height={250}
    >
      {({ id }) => <span className="truncate">{id}</span>}
    </SearchPicker>
  );
}
