import { useAppContext } from '#core/store/useAppContext.ts';
import { PageCard } from '#ui/PageCard.tsx';

/** Where people land for whom there is no page to begin with. */
export default function LandingPage() {
  const { userData } = useAppContext().state;
  if (!userData) return null;
  return (
    <PageCard>
      <h1 className="text-20 font-semibold">Welcome, {userData.name}</h1>
      <p className="text-ink-2">You are signed in as {userData.email}.</p>
    </PageCard>
  );
}
