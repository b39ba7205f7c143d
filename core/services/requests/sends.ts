/** What a request carries: the query of a GET, a form, JSON, or a form with files. */
export interface Sent {
  readonly as: 'query' | 'form' | 'json' | 'multipart';
  readonly fields: unknown;
}

type Texts = Readonly<Record<string, string | readonly string[]>>;

/** Fields as texts; a list under "key[]". */
export const query = (fields: Texts): Sent => ({ as: 'query', fields });
export const form = (fields: Texts): Sent => ({ as: 'form', fields });
/** Files stand for themselves by their name. */
export const multipart = (fields: Texts): Sent => ({ as: 'multipart', fields });
export const json = (fields: unknown): Sent => ({ as: 'json', fields });

type Asks = (...args: never[]) => Promise<unknown>;

type Row<Args> = readonly [
  args: Args,
  /** "PUT clients/5", below the REST base; a path that begins with "/" is taken as it is. */
  request: string,
  sent?: Sent,
];

/** For every function of a service that asks the server: arguments, the request that they make, and what it carries. */
type Table<Service> = {
  readonly [Name in keyof Service as Service[Name] extends Asks ? Name : never]: readonly [
    Row<ArgsOf<Service[Name]>>,
    ...Row<ArgsOf<Service[Name]>>[],
  ];
};

type ArgsOf<Function> = Function extends Asks ? Parameters<Function> : never;

export interface Case {
  readonly name: string;
  readonly call: () => Promise<unknown>;
  readonly request: string;
  readonly sent: Sent | undefined;
}

/** A table that lacks a function of the service, or gives it other arguments than it takes, does not compile. */
export function sends<Service extends object>(service: Service, table: Table<Service>): Case[] {
  return Object.entries(table as Readonly<Record<string, readonly Row<never[]>[]>>).flatMap(([name, cases]) =>
    cases.map(([args, request, sent]) => ({
      name: `${name}(${JSON.stringify(args, fileName).slice(1, -1)})`.slice(0, 120),
      call: () => (service[name as keyof Service] as Asks)(...args),
      request,
      sent,
    })),
  );
}

const fileName = (_key: string, value: unknown) => (value instanceof File ? value.name : value);
