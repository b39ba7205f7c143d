/*
 * Shows what a page looks like when it has no ordinary content to show: empty, loading, failed, or
 * with a warning, a notice or a budget meter. Most of it is fixed markup with the design's
 * classes. Only the failure notice and the paged list are components with behaviour of their own,
 * and the notice gets a simulated retry from here.
 */
import { Info, Timer, TriangleAlert } from 'lucide-react';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { LoadedPages } from './LoadedPages.tsx';
import { Specimen } from './Specimen.tsx';

/**
 * A retry that takes 1.2 seconds and then resolves without a value, long enough to see the notice
 * while it waits.
 */
const aMoment = () => new Promise((resolve) => setTimeout(resolve, 1200));

export default function States() {
  return (
    <div className="grid gap-5 sm:grid-cols-2">
      <Specimen label="Empty" className="tlm-card tlm-empty">
        <Timer className="tlm-i" />
        <strong>No timer available</strong>
      </Specimen>
      <Specimen label="Loading: the size of what comes" className="tlm-rows">
        <div className="tlm-skeleton h-[65px]" />
        <div className="tlm-skeleton h-[65px]" />
      </Specimen>
      <Specimen label="Error, with a way on" className="">
        <FailureNotice onRetry={aMoment}>Couldn't load your home.</FailureNotice>
      </Specimen>
      <Specimen label="Page by page" className="">
        <LoadedPages />
      </Specimen>
      <Specimen label="Warning" className="tlm-notice is-warning">
        <TriangleAlert className="tlm-i" />
        27.9 of 30 h used
      </Specimen>
      <Specimen label="Notice" className="tlm-notice">
        <Info className="tlm-i" />
        This invoice was sent on Nov 5.
      </Specimen>
      <Specimen label="Budget" className="py-4">
        <div className="tlm-meter">
          <i style={{ width: '72%' }} />
        </div>
      </Specimen>
    </div>
  );
}
