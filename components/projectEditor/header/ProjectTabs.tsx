/*
 * Draws the tab strip of the open project and reports the chosen tab back to it. Only the selected
 * tab can be reached with the Tab key; moveFocus handles the keys pressed inside the strip. As a
 * tab is selected on focus as well as on click, moving the focus already switches the pane.
 */
import { moveFocus } from '#ui/overlay/moveFocus.ts';
import { useOpenProject } from '../openProject.ts';
import { hasOwnRate, isRated } from '../rates/ratedMembers.ts';
import { tabsFor } from '../tabs.ts';

/** Leads to the panes of the open project: one line, or a grid across a narrow editor. */
export function ProjectTabs() {
  const { isNarrow, isOwner, tab, selectTab, counts, resources, members, overrides } = useOpenProject();
  const shown = tabsFor(isOwner).filter(({ isNarrowOnly }) => isNarrow || !isNarrowOnly);
  // A narrow-only tab can be chosen and then disappear when the editor widens. Details is then
  // marked as selected, while the stored tab keeps its value.
  const selected = shown.some(({ key }) => key === tab) ? tab : 'details';
  // The two computed numbers replace entries of the same name in counts. A count of 0 or a missing
  // one shows no badge.
  const held = {
    ...counts,
    resources: resources.length,
    rates: members.filter((member) => isRated(member) && hasOwnRate(member)).length,
  };

  return (
    <div
      role="tablist"
      aria-label="Project"
      tabIndex={-1}
      className={
        isNarrow
          ? 'grid grid-cols-[repeat(auto-fit,minmax(max(80px,22%),1fr))] border-b border-line px-2'
          : 'tlm-tabs px-6'
      }
      onKeyDown={(event) => moveFocus(event)}
    >
      {shown.map(({ key, label, Icon }) => (
        <button
          key={key}
          type="button"
          role="tab"
          aria-selected={key === selected}
          tabIndex={key === selected ? 0 : -1}
          className={`tlm-tab ${isNarrow ? 'justify-center gap-1 text-11' : ''}`}
          onFocus={() => selectTab(key)}
          onClick={() => selectTab(key)}
        >
          {Icon && !isNarrow && <Icon className="tlm-i tlm-i-14" />}
          {label}
          {Boolean(held[key]) && <span className="tlm-count is-neutral">{held[key]}</span>}
          {key === 'notifications' && Object.keys(overrides).length > 0 && (
            <span
              role="img"
              aria-label="You have settings of your own here"
              className="size-1.5 rounded-full bg-primary-ink"
            />
          )}
        </button>
      ))}
    </div>
  );
}
