import { Building2, Search } from 'lucide-react';

/** In place of the list. `search` is what nothing was found for, as typed. */
export function NoClients({ search }: { readonly search: string }) {
  return (
    <section className="tlm-empty mx-auto mt-24 max-w-110 p-0 max-md:mt-16">
      {search ? (
        <>
          <Search className="tlm-i tlm-i-20" />
          <strong>No clients match “{search}”.</strong>
        </>
      ) : (
        <>
          <Building2 className="tlm-i tlm-i-20" />
          <strong>No clients yet.</strong>
          <p className="text-balance">
            Clients are where projects, contracts, and invoices hang. Add one with the button above, or invite a client
            to a project — the client record is created automatically.
          </p>
        </>
      )}
    </section>
  );
}
