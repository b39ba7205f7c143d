import { useNavigate } from 'react-router';
import { StillWater } from '#components/brand/StillWater.tsx';

/** Shown in place of a page that broke. */
export function PageFailed({ reset }: { reset: () => void }) {
  const navigate = useNavigate();
  const goHome = () => {
    reset();
    void navigate('/');
  };
  return (
    <StillWater>
      <section className="tlm-card flex flex-col items-start gap-2 p-8 shadow-pop" role="alert">
        <h1 className="text-16 font-semibold">Whoops, something went wrong.</h1>
        <p className="text-ink-2">Please either refresh the page or return home to try again.</p>
        <p className="mt-4 flex gap-2">
          <button className="tlm-btn btn-primary" type="button" onClick={() => location.reload()}>
            Refresh
          </button>
          <button className="tlm-btn btn-secondary" type="button" onClick={goHome}>
            Go Home
          </button>
        </p>
      </section>
    </StillWater>
  );
}
