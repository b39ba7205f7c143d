import { Loaded } from '#ui/loading/Loaded.tsx';
import { FoldedSection } from '../FoldedSection.tsx';
import { CallAidForm } from './CallAidForm.tsx';
import { useCallAid } from './useCallAid.ts';

/** What to say on a sales call, to be written. */
export function CallAidEditor() {
  const callAid = useCallAid();
  const { request, inHand } = callAid;
  return (
    <FoldedSection
      kind="callAid"
      title="Call aid"
      note="What to say — read from inside a lead while you are on the call"
    >
      <Loaded request={request} skeleton={<div className="tlm-skeleton h-50" />}>
        {() => inHand && <CallAidForm callAid={callAid} inHand={inHand} />}
      </Loaded>
    </FoldedSection>
  );
}
