import { useEffect, useState } from 'react';
import { Link, useLocation } from 'react-router';
import { StillWater } from '#components/brand/StillWater.tsx';
import { isChunkLoadError } from '#core/errors/isChunkLoadError.ts';

interface PageFailedProps {
  readonly error: unknown;
  readonly reset: () => void;
}

/** Shown in place of a page that broke, until the person goes somewhere else. */
export function PageFailed({ error, reset }: PageFailedProps) {
  const { key } = useLocation();
  const [brokenKey] = useState(key);
  useEffect(() => {
    if (key !== brokenKey) reset();
  }, [key, brokenKey, reset]);

  return (
    <StillWater>
      <section className="tlm-card flex flex-col items-start gap-2 p-8 shadow-pop" role="alert">
        <h1 className="text-16 font-semibold">Whoops, something went wrong.</h1>
        <p className="text-ink-2">Please either refresh the page or return home to try again.</p>
        <p className="mt-4 flex gap-2">
          <button className="tlm-btn btn-primary" type="button" onClick={() => location.reload()}>
            Refresh
          </button>
          {/* React remembers that a page could not be loaded; only a new document tries it again. */}
          <Link className="tlm-btn btn-secondary" to="/" reloadDocument={isChunkLoadError(error)}>
            Go Home
          </Link>
        </p>
      </section>
    </StillWater>
  );
}
