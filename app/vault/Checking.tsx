import { Spinner } from '#ui/loading/Spinner.tsx';

/** Stands in the place of the logins until it is known which there are. */
export function Checking() {
  return (
    <div aria-busy="true" className="grid min-h-60 place-items-center">
      <Spinner size="lg" />
    </div>
  );
}
