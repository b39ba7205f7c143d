import type { Timer } from '#core/records/timer.ts';
import { useColleague } from '../people/useColleague.ts';
import { UserAvatar } from '../people/UserAvatar.tsx';

interface TimerPersonProps {
  readonly timer: Pick<Timer, 'company_user_id' | 'is_ai_assisted'>;
  /** Marks the timers that an agent ran. */
  readonly showsBots?: boolean;
}

/** Who tracked the time; nobody when the person is not known here. */
export function TimerPerson({ timer, showsBots = false }: TimerPersonProps) {
  const person = useColleague(timer.company_user_id);
  return (
    <UserAvatar user={person} size="sm" isBot={showsBots && timer.is_ai_assisted} className="-my-1 max-md:-mx-1" />
  );
}
