import { RefreshCw } from 'lucide-react';
import type { useSearchText } from '#ui/browse/useSearchText.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { SearchField } from '#ui/forms/SearchField.tsx';

interface TaskSearchProps {
  readonly search: ReturnType<typeof useSearchText>;
  /** Given while the tasks no longer stand where a new answer would put them. On phones no head of a column offers that. */
  readonly onResort: (() => void) | undefined;
}

/** The end of a toolbar: what is searched for in a list of tasks. */
export function TaskSearch({ search, onResort }: TaskSearchProps) {
  return (
    <>
      {onResort && (
        <span className="md:hidden">
          <IconButton size="md" Icon={RefreshCw} label="Re-sort tasks" onClick={onResort} />
        </span>
      )}
      <SearchField
        className="w-55"
        fieldClassName={search.text.trim() ? 'is-filtering' : ''}
        label="Search tasks"
        placeholder="Search tasks..."
        text={search.text}
        onChange={search.setText}
        onEnter={search.searchNow}
      />
    </>
  );
}
