import { Activity, ListFilter } from 'lucide-react';
import { useState } from 'react';
import type { CompanyUser } from '#core/records/person.ts';
import { DrawerHead } from '#ui/DrawerHead.tsx';
import { ActivityList } from './ActivityList.tsx';
import { MemberFilter } from './MemberFilter.tsx';

/** What has changed in the company's tasks. */
export default function ActivityDrawer() {
  const [isFilterShown, setIsFilterShown] = useState(false);
  const [memberId, setMemberId] = useState<CompanyUser['id']>();
  return (
    <div className="tlm-drawer h-full">
      <DrawerHead Icon={Activity} title="Activity">
        <button
          type="button"
          className={`tlm-btn btn-ghost btn-icon ${memberId === undefined ? '' : 'bg-primary-tint text-primary-ink'}`}
          aria-label="Filter by user"
          aria-expanded={isFilterShown}
          onClick={() => setIsFilterShown(!isFilterShown)}
        >
          <ListFilter className="tlm-i" />
        </button>
      </DrawerHead>
      {isFilterShown && (
        <div className="px-4 pb-3">
          <MemberFilter memberId={memberId} onSelect={setMemberId} />
        </div>
      )}
      <ActivityList key={memberId} memberId={memberId} />
    </div>
  );
}
