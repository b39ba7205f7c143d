import type { PipelineStage } from '../records/client.ts';

/** The stages of the client pipeline in column order; the first is that of a client without a known stage. */
export const PIPELINE_STAGES = [
  { value: 'new', label: 'New', color: '#7239ea' },
  { value: 'established', label: 'Established', color: '#32CD32' },
  { value: 'in_decline', label: 'In Decline', color: '#FFA500' },
  { value: 'inactive_ended', label: 'Inactive / Ended', color: '#A9A9A9' },
] as const satisfies readonly { readonly value: PipelineStage; readonly label: string; readonly color: string }[];
