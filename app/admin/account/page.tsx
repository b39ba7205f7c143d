import { ArrowLeft } from 'lucide-react';
import { Link, useMatch } from 'react-router';
import { InitialsAvatar } from '#components/people/InitialsAvatar.tsx';
import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import { sameId } from '#core/lib/sameId.ts';
import { Fact } from '#ui/Fact.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { PageSpinner } from '#ui/loading/PageSpinner.tsx';
import type { AccountRow } from '../accounts/accountRow.ts';
import { StatusButton } from '../accounts/StatusButton.tsx';
import { useAccounts } from '../accounts/useAccounts.ts';
import { OperatorsOnly } from '../OperatorsOnly.tsx';

/** One company of the deployment, for operators. */
export default function AccountPage() {
  return (
    <OperatorsOnly>
      <main className="tlm-main">
        <div className="mx-auto max-w-[720px]">
          <Link to="/admin" className="tlm-btn btn-ghost mb-3 -ml-3">
            <ArrowLeft className="tlm-i" />
            All accounts
          </Link>
          <Account />
        </div>
      </main>
    </OperatorsOnly>
  );
}

function Account() {
  const id = useMatch('/admin/accounts/:id')?.params.id;
  const { toggle, ...request } = useAccounts();
  return (
    <Loaded request={request} skeleton={<PageSpinner />}>
      {(accounts) => {
        const account = accounts.find((each) => sameId(each.id, id));
        if (!account) return <h1 className="tlm-empty">There is no such company.</h1>;
        return <AccountCard account={account} onToggle={toggle} />;
      }}
    </Loaded>
  );
}

interface AccountCardProps {
  readonly account: AccountRow;
  readonly onToggle: (account: AccountRow) => void;
}

function AccountCard({ account, onToggle }: AccountCardProps) {
  const { name, status, createdOn, users, projects } = account;
  return (
    <section className="tlm-card p-4 md:p-6">
      <header className="flex flex-wrap items-center gap-3">
        <InitialsAvatar name={name} color={DEFAULT_CLIENT_COLOR} size="lg" />
        <h1 className="min-w-0 text-20 font-semibold wrap-anywhere">{name}</h1>
        <span className={`tlm-badge ${status === 1 ? 'badge-success' : ''}`}>
          {status === 1 ? 'Active' : 'Inactive'}
        </span>
        <span className="ml-auto">
          <StatusButton account={account} onToggle={onToggle} />
        </span>
      </header>
      <dl className="mt-6 grid grid-cols-3 gap-4">
        <Fact label="Created At">{createdOn}</Fact>
        <Fact label="Users">
          <span className="tlm-num">{users}</span>
        </Fact>
        <Fact label="Projects">
          <span className="tlm-num">{projects}</span>
        </Fact>
      </dl>
    </section>
  );
}
