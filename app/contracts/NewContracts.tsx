/*
 * Draws a button for each client and, for the one whose new contract is being written, a section
 * with an empty div. That div is handed to formPlace, which is how the form gets its place; the
 * form itself isn't drawn here. Whether it is open is asked of isNewOf at each drawing, so no
 * state is held.
 */
import { Plus } from 'lucide-react';
import type { Ref } from 'react';
import type { ContractOwner } from '#components/contracts/contractOwner.ts';
import type { OfferedClient } from './offeredClients.ts';

interface NewContractsProps {
  readonly clients: readonly OfferedClient[];
  readonly isNewOf: (owner: ContractOwner) => boolean;
  readonly onAdd: (owner: ContractOwner) => void;
  /**
   * All clients share this one ref, so isNewOf may be true for one of them at a time; with two,
   * both divs would compete for it.
   */
  readonly formPlace: Ref<HTMLDivElement>;
}

/** Offers each client a new contract; while one is written, its form stands here. */
export function NewContracts({ clients, ...adding }: NewContractsProps) {
  return (
    <div className="flex flex-wrap gap-x-4 gap-y-1 px-4 py-2.5">
      {clients.map((client) => (
        <NewContract key={client.id} client={client} {...adding} />
      ))}
    </div>
  );
}

function NewContract({
  client,
  isNewOf,
  onAdd,
  formPlace,
}: Omit<NewContractsProps, 'clients'> & { readonly client: OfferedClient }) {
  const owner = { clientId: client.id };
  const isWritten = isNewOf(owner);
  return (
    <>
      {isWritten && (
        <section className="my-1 basis-full">
          <h3 className="mb-2 text-13 font-medium">New client contract — {client.name}</h3>
          <div ref={formPlace} className="-mx-4 *:rounded-none *:border-x-0" />
        </section>
      )}
      <button
        type="button"
        hidden={isWritten} // it gets the focus back from the form
        className="flex min-h-6 items-center gap-1 text-left text-12 font-medium text-primary-ink pointer-coarse:min-h-10"
        onClick={() => onAdd(owner)}
      >
        <Plus className="tlm-i tlm-i-14" />
        <span className="wrap-anywhere">client contract — {client.name}</span>
      </button>
    </>
  );
}
