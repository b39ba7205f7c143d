/*
 * Shows the client picker in several states, over a short list that can grow and a list of 2,000.
 * The first and last pickers share the chosen id; the second always shows c6.
 */
import { useState } from 'react';
import { ClientPicker } from '#components/clients/ClientPicker.tsx';
import { clients } from '#testing/samples/agency.ts';
import { Specimen } from './Specimen.tsx';

/**
 * Cycles through the first four sample clients and replaces id and name to keep entries distinct:
 * index 5 copies the second client as many-5, named Client 6.
 */
const MANY = Array.from({ length: 2000 }, (_, at) => ({
  ...clients[at % 4]!,
  id: `many-${at}`,
  name: `Client ${at + 1}`,
}));

export default function Clients() {
  const [known, setKnown] = useState(clients);
  const [chosen, setChosen] = useState<string>();
  // Adds the new client to the known list and chooses it in the same step.
  const create = (name: string) => {
    const client = { ...clients[0]!, id: `new-${name}`, name, color: null };
    setKnown([...known, client]);
    setChosen(client.id);
  };
  const choose = ({ id }: { readonly id: string }) => setChosen(id);

  return (
    <Specimen
      label="With creation, archived and chosen, missing, being created, 2,000 clients"
      className="grid gap-2 sm:grid-cols-3"
    >
      <ClientPicker clients={known} selectedClientId={chosen} onSelect={choose} onCreate={create} />
      <ClientPicker clients={known} selectedClientId="c6" onSelect={choose} />
      <ClientPicker clients={known} onSelect={choose} hasError />
      <ClientPicker clients={known} onSelect={choose} onCreate={create} isLoading />
      <ClientPicker clients={MANY} selectedClientId={chosen} onSelect={choose} placeholder="All clients" />
    </Specimen>
  );
}
