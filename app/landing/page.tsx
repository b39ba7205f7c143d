import { useAppContext } from '#core/store/useAppContext.ts';
import { PageCard } from '../shell/PageCard.tsx';

/** Where people land for whom there is no page to begin with. */
export default function LandingPage() {
  const { state, setItemFn, logout } = useAppContext();
  const { userData, dark } = state;
  if (!userData) return null;
  return (
    <PageCard>
      <h1 className="text-20 font-semibold">Welcome, {userData.name}</h1>
      <p className="text-ink-2">You are signed in as {userData.email}.</p>
      <p className="mt-4 flex gap-2">
        <button className="tlm-btn btn-secondary" type="button" onClick={() => setItemFn('dark', (on) => !on)}>
          {dark ? 'Light theme' : 'Dark theme'}
        </button>
        <button className="tlm-btn btn-ghost" type="button" onClick={logout}>
          Logout
        </button>
      </p>
    </PageCard>
  );
}
