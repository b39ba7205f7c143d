import { Plus, X } from 'lucide-react';
import { useId, useRef, type KeyboardEvent, type ReactNode } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { isComposing } from '../keyboard/isComposing.ts';
import { FailureNotice } from '../loading/FailureNotice.tsx';
import type { LoadState } from '../loading/useRequest.ts';
import { OptionList, type OptionGroup } from './OptionList.tsx';
import { OptionSearch } from './OptionSearch.tsx';
import { useHighlight } from './useHighlight.ts';

interface SearchPickerProps<Option extends { readonly id: Id }> {
  /** Names the list. */
  readonly label: string;
  readonly placeholder: string;
  readonly query: string;
  readonly onQuery: (query: string) => void;
  /** What fits the query. Keep the same ones while nothing changes. */
  readonly groups: readonly OptionGroup<Option>[];
  /** The request for options that the server finds. `pause` lets somebody type on before it is sent. */
  readonly request?: Pick<LoadState<unknown>, 'isLoading' | 'failure' | 'reload'> | undefined;
  readonly emptyText: string;
  readonly isChosen: (option: Option) => boolean;
  readonly onPick: (option: Option) => void;
  readonly isMultiple?: boolean;
  /** The entry above the options that stands for none of them. Tab leads to it. */
  readonly none?: { readonly label: ReactNode; readonly isChosen?: boolean; readonly onPick: () => void } | undefined;
  /** The entry below the options that makes a new one of what is typed. */
  readonly create?: { readonly label: string; readonly isBusy: boolean; readonly onPick: () => void } | undefined;
  /** Where Enter is for creating: options are picked with it only after an arrow key has reached them. */
  readonly isForCreating?: boolean;
  /** Beside the search field. */
  readonly tools?: ReactNode;
  /** Draws a button for it; Escape then empties the search as well. */
  readonly onClose?: () => void;
  /** Pixels of the entries at most. */
  readonly height: number;
  /** How long after its appearance the search field takes the focus: the panel around it has come in by then. */
  readonly focusAfterMs?: number;
  /** What stands in an option's row. */
  readonly children: (option: Option) => ReactNode;
}

const NONE_HEIGHT = 32;
const CREATE_HEIGHT = 44; // on touch screens

/** A search field over what can be picked: the content of a `Dropdown`. Typing and all keys stay in the field. */
export function SearchPicker<Option extends { readonly id: Id }>({
  label,
  placeholder,
  query,
  onQuery,
  groups,
  request,
  emptyText,
  isChosen,
  onPick,
  isMultiple,
  none,
  create,
  isForCreating = false,
  tools,
  onClose,
  height,
  focusAfterMs = 100,
  children,
}: SearchPickerProps<Option>) {
  const listId = useId();
  const field = useRef<HTMLInputElement>(null);
  const count = groups.reduce((sum, { options }) => sum + options.length, 0);
  const first = isForCreating ? -1 : 0;
  const { highlighted, setHighlighted, onKeyDown } = useHighlight(
    count,
    (at) => onPick(groups.flatMap(({ options }) => options)[at]!),
    first,
  );

  const onSearchKey = (event: KeyboardEvent) => {
    if (isComposing(event.nativeEvent)) return;
    if (event.key === 'Escape' && onClose) {
      event.preventDefault(); // the dialog around it stays
      onQuery('');
      onClose();
    } else if (event.key === 'Enter' && highlighted < 0) {
      event.preventDefault();
      if (!event.repeat && !create?.isBusy) create?.onPick();
    } else onKeyDown(event);
  };

  return (
    <>
      <div className="tlm-menu-head">
        <OptionSearch
          ref={field}
          placeholder={placeholder}
          value={query}
          onChange={(text) => {
            onQuery(text);
            setHighlighted(first);
          }}
          onKeyDown={onSearchKey}
          listId={listId}
          highlighted={highlighted}
          focusAfterMs={focusAfterMs}
        />
        {tools}
        {onClose && (
          <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close" onClick={onClose}>
            <X className="tlm-i" />
          </button>
        )}
      </div>
      {none && (
        <button type="button" className={`tlm-menu-item ${none.isChosen ? 'is-current' : ''}`} onClick={none.onPick}>
          {none.label}
        </button>
      )}
      <OptionList
        id={listId}
        label={label}
        groups={groups}
        emptyText={create || request?.failure ? undefined : request?.isLoading ? 'Searching…' : emptyText}
        isMultiple={isMultiple}
        isChosen={isChosen}
        onPick={onPick}
        highlighted={highlighted}
        onHighlight={isForCreating ? undefined : setHighlighted}
        height={height - (none ? NONE_HEIGHT : 0) - (create ? CREATE_HEIGHT : 0)}
      >
        {children}
      </OptionList>
      {request?.failure && (
        <FailureNotice
          className="m-1"
          onRetry={() => {
            field.current!.focus(); // the button goes away
            return request.reload();
          }}
        >
          {request.failure}
        </FailureNotice>
      )}
      {create && (
        <button
          type="button"
          className="tlm-menu-item text-primary-ink"
          disabled={create.isBusy}
          onClick={create.onPick}
        >
          <Plus className="tlm-i tlm-i-12 text-primary-ink" />
          <span className="truncate">{create.label}</span>
        </button>
      )}
    </>
  );
}
