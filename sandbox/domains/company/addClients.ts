import { clientId } from '../../demoIds.ts';
import type { Records } from '../../records.ts';
import { blankClient } from './blankClient.ts';
import type { ClientRow } from './clientRecords.ts';

/** Numbers of the demo's other records stay below. */
const FIRST = 100_000;

const NAMES = [
  'Linden',
  'Foxglove',
  'Saltmarsh',
  'Copper Hill',
  'Northgate',
  'Wren',
  'Larkspur',
  'Millstone',
  'Osprey',
];
const TRADES = ['Architects', 'Books', 'Cycles', 'Dairy', 'Gardens', 'Music School', 'Pottery', 'Surveyors', 'Travel'];
const COLORS = ['#2E7D5B', '#D98E04', '#00838F', '#1F4E8C', '#8E3B5E', '#5C6BC0', null];

/** Adds clients, most of them active, until the first company has so many. */
export function addClients(records: Records, count: number): void {
  const { company_id, default_client_rate } = records.clients[0]!;
  const present = records.clients.filter((row) => row.company_id === company_id).length;
  const added = Array.from({ length: Math.max(0, count - present) }, (_, index): ClientRow => {
    const round = Math.floor(index / (NAMES.length * TRADES.length));
    const name = `${NAMES[index % NAMES.length]} ${TRADES[Math.floor(index / NAMES.length) % TRADES.length]}`;
    const isFormer = index % 6 === 5;
    return {
      ...blankClient(clientId(FIRST + present + index), company_id, round ? `${name} ${round + 1}` : name),
      email: `office${present + index}@clients.example`,
      color: COLORS[index % COLORS.length]!,
      status: isFormer ? 'inactive' : 'active',
      pipeline_stage: isFormer ? 'inactive_ended' : 'established',
      default_client_rate,
    };
  });
  records.clients = [...records.clients, ...added];
}
