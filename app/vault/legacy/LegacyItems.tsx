/*
 * Draws opened logins as project groups that can be searched and folded, in one or two columns.
 * The items pass through `groupItems` and `toColumns`, and each column then flattens its groups
 * into a single list of rows, heads and logins alike, so that one long list can cover groups of
 * any length. Which groups are collapsed and which logins are opened is kept above the columns. A
 * login therefore stays open when a search moves its group to the other column.
 */
import { ChevronDown, ChevronRight } from 'lucide-react';
import { useMemo, useState } from 'react';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { hasNamesake } from '#core/projects/distinctName.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { LongList } from '#ui/lists/LongList.tsx';
import { groupItems, type ItemGroup, toColumns } from './groupItems.ts';
import { LegacyVaultItemCard } from './LegacyVaultItemCard.tsx';
import type { LegacyItem } from './openLegacyItems.ts';

interface LegacyItemsProps {
  readonly items: readonly LegacyItem[];
  readonly search: string;
}

/** The logins of all projects, by project. In two columns where there is room; an opened one pushes only its own. */
export function LegacyItems({ items, search }: LegacyItemsProps) {
  const [collapsed, toggleGroup] = useFlags();
  const [opened, toggleItem] = useFlags();
  // Trimmed before it is used for matching and for the flags, so "trail" and "trail " are one
  // search with the same collapsed groups.
  const sought = search.trim();
  // Toggling a group or a login leaves `items` and `sought` alone, so the columns keep their
  // identity and nothing is grouped or sorted again.
  const columns = useMemo(() => toColumns(groupItems(items, sought)), [items, sought]);

  // `toColumns` puts the first group into the first column whatever its size, so an empty first
  // column means that there are no groups at all.
  if (columns[0]!.length === 0) {
    return <p className="tlm-empty">{sought ? 'No vault items match your search.' : 'No vault items found.'}</p>;
  }
  return (
    <div className="grid grid-cols-1 items-start gap-4 @[900px]:grid-cols-2">
      {columns.map(
        (groups, at) =>
          groups.length > 0 && (
            <Column
              key={at}
              groups={groups}
              search={sought}
              isOfMany={items.length > 100}
              collapsed={collapsed}
              opened={opened}
              onToggleGroup={toggleGroup}
              onToggleItem={toggleItem}
            />
          ),
      )}
    </div>
  );
}

interface ColumnProps {
  readonly groups: readonly ItemGroup[];
  readonly search: string;
  /** Of a search, too, only what is in view is drawn then. */
  readonly isOfMany: boolean;
  /**
   * Holds what `flagOf` makes of vault and search, not bare vault ids.
   */
  readonly collapsed: ReadonlySet<string>;
  readonly opened: ReadonlySet<string>;
  readonly onToggleGroup: (flag: string) => void;
  readonly onToggleItem: (id: string) => void;
}

/** One list over all of its groups, however many they are and however long. */
function Column({ groups, search, isOfMany, collapsed, opened, onToggleGroup, onToggleItem }: ColumnProps) {
  // `opened` is no dependency: opening a login changes the height of its row, not which rows there
  // are.
  const rows = useMemo(
    () => groups.flatMap((group) => toRows(group, collapsed.has(flagOf(group, search)))),
    [groups, search, collapsed],
  );
  return (
    <div className="@container">
      <LongList label="Vault items" items={rows} rowHeight={53} isMeasured wholeUpTo={isOfMany ? 0 : undefined}>
        {(row) =>
          row.item ? (
            <LegacyVaultItemCard
              item={row.item}
              isOpen={opened.has(row.item.id)}
              isLast={row.isLast}
              onToggle={onToggleItem}
            />
          ) : (
            <GroupHead
              {...row.group}
              isCollapsed={row.isLast}
              isFirst={row.group === groups[0]}
              onToggle={() => onToggleGroup(flagOf(row.group, search))}
            />
          )
        }
      </LongList>
    </div>
  );
}

/** Marks a collapsed group. Each search begins with all groups open, and leaves the others as they were. */
const flagOf = ({ vaultId }: ItemGroup, search: string) => `${vaultId} ${search}`;

/**
 * One line of the flat list, either the head of a group or a login. `item` tells which.
 */
interface Row {
  readonly id: string;
  readonly group: ItemGroup;
  /** None in the row that names the group. */
  readonly item?: LegacyItem;
  /**
   * Whether the row ends the box of its group and gets its round lower corners. A head is last
   * just when its group is collapsed, which is why `Column` reads this as `isCollapsed`.
   */
  readonly isLast: boolean;
}

/**
 * An open group with two logins gives three rows, a collapsed one only its head. The prefix
 * "group/" sets the id of a head apart from those of the logins, which begin with the vault's id.
 */
function toRows(group: ItemGroup, isCollapsed: boolean): readonly Row[] {
  const head = { id: `group/${group.vaultId}`, group, isLast: isCollapsed };
  if (isCollapsed) return [head];
  return [head, ...group.items.map((item) => ({ id: item.id, group, item, isLast: item === group.items.at(-1) }))];
}

interface GroupHeadProps extends ItemGroup {
  readonly isFirst: boolean;
  readonly isCollapsed: boolean;
  readonly onToggle: () => void;
}

function GroupHead({ vaultId, name, items, isFirst, isCollapsed, onToggle }: GroupHeadProps) {
  const project = useProject(vaultId);
  // Decides only whether the client's name is visible. Where it is not, a name that is known is
  // still there for screen readers.
  const isClientSaid = useSelect('projects', (projects) => project !== undefined && hasNamesake(project, projects));
  const Chevron = isCollapsed ? ChevronRight : ChevronDown;
  return (
    <h2
      className={`rounded-t-card border border-line bg-surface ${isCollapsed ? 'rounded-b-card' : ''} ${isFirst ? '' : 'mt-4'}`}
    >
      <button
        type="button"
        className="flex min-h-11 w-full items-center gap-2 py-2 rounded-card pr-4 pl-3 text-left text-14 font-semibold focus-visible:-outline-offset-2"
        aria-expanded={!isCollapsed}
        onClick={onToggle}
      >
        <Chevron className="tlm-i text-ink-3" />
        <ProjectBadge project={project} className="min-w-9" />
        <span className="min-w-0 wrap-anywhere">
          {name} <span className="ml-1 font-medium text-ink-3">({items.length})</span>
          {project?.client_name && (
            <span className={isClientSaid ? 'ml-1 text-12 font-medium text-ink-3' : 'sr-only'}>
              · {project.client_name}
            </span>
          )}
        </span>
      </button>
    </h2>
  );
}

/** What is marked, and what marks or unmarks one. */
function useFlags(): readonly [ReadonlySet<string>, (name: string) => void] {
  const [marked, setMarked] = useState<ReadonlySet<string>>(new Set());
  // Made once and kept as state, so its identity never changes. The memoized cards depend on that:
  // with a new function at each drawing, all of them would be drawn again.
  const [toggle] = useState(() => (name: string) => {
    setMarked((now) => {
      // React and the memo in `Column` compare sets by identity, so a change made in the old set
      // would go unnoticed.
      const next = new Set(now);
      // `delete` says whether the name was there, so one call both tests and unmarks.
      if (!next.delete(name)) next.add(name);
      return next;
    });
  });
  return [marked, toggle];
}
