/*
 * Shows the button styles by kind, state, size and shape, all as native button elements with style
 * classes. The buttons have no click handlers and the component holds no state, so pressed,
 * disabled and busy are fixed attributes and clicking changes nothing.
 */
import { CircleCheck, ListChecks, Play, Plus, Search, Square } from 'lucide-react';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { Specimen } from './Specimen.tsx';

export default function Buttons() {
  // Each button sets type="button", since the HTML default would submit a surrounding form. Those
  // that hold only an icon carry an aria-label, as they have no text to be named by. The busy one
  // combines disabled with aria-busy, so it can't be clicked while it reports work in progress;
  // the pressed one uses aria-pressed.
  return (
    <>
      <Specimen label="Kinds">
        <button type="button" className="tlm-btn btn-primary">
          <Plus className="tlm-i" />
          Add Task
        </button>
        <button type="button" className="tlm-btn btn-secondary">
          Cancel
        </button>
        <button type="button" className="tlm-btn btn-ghost">
          <ListChecks className="tlm-i" />
          Bulk Edit
        </button>
        <button type="button" className="tlm-btn btn-danger">
          Delete
        </button>
      </Specimen>
      <Specimen label="States: on, disabled, busy">
        <button type="button" className="tlm-btn btn-ghost" aria-pressed="true">
          <CircleCheck className="tlm-i" />
          Ready to work
        </button>
        <button type="button" className="tlm-btn btn-primary" disabled>
          Save
        </button>
        <button type="button" className="tlm-btn btn-primary" disabled aria-busy="true">
          <Spinner />
          Saving…
        </button>
      </Specimen>
      <Specimen label="Sizes">
        <button type="button" className="tlm-btn btn-secondary btn-sm">
          Bump
        </button>
        <button type="button" className="tlm-btn btn-secondary">
          Bump
        </button>
        <button type="button" className="tlm-btn btn-secondary btn-lg">
          Bump
        </button>
      </Specimen>
      <Specimen label="Icons, timers">
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Search">
          <Search className="tlm-i" />
        </button>
        <button type="button" className="tlm-btn btn-secondary btn-icon" aria-label="Add">
          <Plus className="tlm-i" />
        </button>
        <button type="button" className="tlm-round" aria-label="Start timer">
          <Play className="tlm-i tlm-i-solid" />
        </button>
        <button type="button" className="tlm-round is-stop" aria-label="Stop timer">
          <Square className="tlm-i tlm-i-12 tlm-i-solid" />
        </button>
      </Specimen>
    </>
  );
}
