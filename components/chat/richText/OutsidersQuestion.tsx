import type { CompanyUser } from '#core/records/person.ts';

interface OutsidersQuestionProps {
  readonly people: readonly Pick<CompanyUser, 'id' | 'name'>[];
  readonly onAnswer: (isWanted: boolean) => void;
}

/**
 * Offers to add people to the task whom a message has mentioned. No dialog: it comes when the message has arrived, while
 * the next one is being written, and would take the letters away.
 */
export function OutsidersQuestion({ people, onAnswer }: OutsidersQuestionProps) {
  const names = people.map(({ name }) => name).join(', ');
  return (
    <div role="group" aria-label="Add to Task?" className="tlm-message-question">
      <span role="status">
        {names} {people.length > 1 ? 'were' : 'was'} mentioned but not assigned to this task. Would you like to add
        them?
      </span>
      <button type="button" className="tlm-btn btn-secondary btn-sm" onClick={() => onAnswer(true)}>
        Add to Task
      </button>
      <button type="button" className="tlm-btn btn-ghost btn-sm" onClick={() => onAnswer(false)}>
        No Thanks
      </button>
    </div>
  );
}
