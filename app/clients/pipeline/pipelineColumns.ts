import { matchesSearch } from '#core/clients/matchesSearch.ts';
import { PIPELINE_STAGES } from '#core/clients/pipelineStages.ts';
import type { Client } from '#core/records/client.ts';
import type { BoardColumn } from '#ui/lists/Board.tsx';

const [FIRST] = PIPELINE_STAGES;

/** The clients that are searched for, by their stage; those without a known one begin. Their order stays. */
export function pipelineColumns(clients: readonly Client[], search: string): readonly BoardColumn<Client>[] {
  const found = clients.filter((client) => matchesSearch(client, search));
  const stageOf = ({ pipeline_stage }: Client) =>
    PIPELINE_STAGES.find(({ value }) => value === pipeline_stage)?.value ?? FIRST.value;
  return PIPELINE_STAGES.map(({ value, label, color }) => ({
    id: value,
    title: label,
    color,
    cards: found.filter((client) => stageOf(client) === value),
  }));
}
