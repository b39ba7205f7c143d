import { Activity } from 'lucide-react';
import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';
import type { CompanyUser } from '#core/records/person.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { MoreRows } from '#ui/loading/MoreRows.tsx';
import { ActivityNotificationItem } from './ActivityNotificationItem.tsx';
import { useActivity } from './useActivity.ts';

/** How many blocks follow each bar while the first page is loading. */
const PLACEHOLDERS = [1, 2, 3, 1];
const FAILURE = { failureText: "Couldn't load the activity.", className: 'mx-2.5' };

/** The activity of one member, or of everybody. Give it the member as key, too: another one begins at the top. */
export function ActivityList({ memberId }: { readonly memberId: CompanyUser['id'] | undefined }) {
  const activity = useActivity(memberId);
  return (
    <div
      // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- it scrolls, by the keyboard too
      tabIndex={0}
      className="tlm-scrollbar min-h-0 flex-1 overflow-y-auto overscroll-contain px-1.5 pb-3 focus-visible:-outline-offset-2"
    >
      <Loaded
        request={activity}
        skeleton={<FirstPage />}
        {...FAILURE}
        empty={
          <>
            <Activity className="tlm-i" />
            <strong>No activity yet</strong>
          </>
        }
      >
        {(rows) => (
          <ul className="flex flex-col gap-0.5">
            {rows.map((row) => (
              // The browser lays out only the rows in view, however many there are.
              <li key={row.id} className="[contain-intrinsic-size:auto_72px] [content-visibility:auto]">
                <ActivityNotificationItem notification={row} />
              </li>
            ))}
          </ul>
        )}
      </Loaded>
      <MoreRows
        more={activity.more}
        skeleton={
          <div className="mt-2 flex flex-col gap-2 px-2.5">
            <AvatarSkeleton width="100%" height={65} />
            <AvatarSkeleton width="100%" height={65} />
          </div>
        }
        {...FAILURE}
      />
    </div>
  );
}

function FirstPage() {
  return (
    <div className="flex flex-col gap-2 px-2.5">
      {PLACEHOLDERS.map((blocks, at) => (
        <div key={at} className="contents">
          <AvatarSkeleton width={100} height={26} />
          {Array.from({ length: blocks }, (_, block) => (
            <AvatarSkeleton key={block} width="100%" height={75} />
          ))}
        </div>
      ))}
    </div>
  );
}
