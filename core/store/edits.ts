import type { ServiceFailure, ServiceResult } from '../records/result.ts';
import { inOwnTurn } from '../session/inOwnTurn.ts';
import { registerPersonalState } from '../session/personalState.ts';

type Id = string | number;

/** Some fields as the record will have them, or a function that gives the same again when it is applied once more. */
export type Edit<Value extends object> = Readonly<Partial<Value>> | ((value: Value) => Value);

/** An edit without an answer. The same edit may be made twice, each time with an answer of its own. */
interface Pending<Value extends object> {
  readonly edit: Edit<Value>;
}

/** What the server has taken, in its order. Who knows an entry gets to all later ones; older ones are let go. */
interface Taken<Value extends object> {
  readonly ids?: ReadonlySet<string>;
  readonly edit?: Edit<Value>;
  next?: Taken<Value>;
}

type Accepted<Result> = Extract<Result, { readonly success: true }>;

export interface AddedEdit<Value extends object> {
  /**
   * Sends it when those made before to the same record have their answers. `take` writes into the record, wherever that is
   * kept, what the server has now, and may say so where it is another than the edit. A failure takes this edit back and no
   * other; the caller tells of it. Where `staysAfter` a failure, the edit can be saved once more.
   */
  readonly save: <Result extends ServiceResult<object>>(
    send: () => Promise<Result>,
    take: (answer: Accepted<Result>) => Edit<Value> | void,
    staysAfter?: (failure: ServiceFailure) => boolean,
  ) => Promise<Result | ServiceFailure>;
  /** Takes it off the screen. */
  readonly remove: () => void;
}

const apply = <Value extends object>(value: Value, edit: Edit<Value>): Value =>
  typeof edit === 'function' ? edit(value) : { ...value, ...edit };

/**
 * What the person has changed of one kind of record and the server has not answered for yet. Records stay where they are:
 * edits lie over them on the screen (`useEdited`), so that neither a live event nor another answer undoes one there.
 *
 *     const contractEdits = new Edits<Contract>('contract');
 *     const answer = await contractEdits.addEdit(id, { rate }).save(() => updateContract(id, { rate }), takeContract);
 */
export class Edits<Value extends object> {
  readonly kind: string;
  private readonly pending = new Map<string, readonly Pending<Value>[]>();
  private readonly listeners = new Set<() => void>();
  private changes = 0;
  private latest: Taken<Value> = {};

  /** `kind` names the turn in which requests wait for each other, in all windows: "task" makes it "task 12". */
  constructor(kind: string) {
    this.kind = kind;
    registerPersonalState(() => {
      this.latest = {};
      this.change([...this.pending.keys()], () => []);
    });
  }

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  /** Another number after each change, whichever record it is about. */
  readonly version = () => this.changes;

  /** The same list until one of them changes. */
  readonly of = (id: Id): readonly Pending<Value>[] | undefined => this.pending.get(String(id));

  /** A record as it is to be shown. */
  apply<Shown extends Value>(id: Id, value: Shown): Shown {
    return (this.of(id) ?? []).reduce((now, { edit }) => apply(now, edit) as Shown, value);
  }

  /** Shows an edit at once. */
  addEdit(id: Id, edit: Edit<Value>): AddedEdit<Value> {
    const added = { edit };
    const remove = this.add([id], added);
    return {
      remove,
      save: async (send, take, staysAfter) => {
        let stays = false;
        try {
          const answer = await inOwnTurn(`${this.kind} ${id}`, send);
          stays = !answer.success && staysAfter?.(answer) === true;
          // Where it is gone, somebody else has signed in.
          if (answer.success && this.of(id)?.includes(added))
            this.noteTaken(id, take(answer as Accepted<typeof answer>) ?? edit);
          return answer;
        } finally {
          if (!stays) remove();
        }
      },
    };
  }

  /** Shows the same edit of many records, which the caller sends. Returns what takes it off the screen. */
  addEditToMany(ids: readonly Id[], edit: Edit<Value>): () => void {
    return this.add(ids, { edit });
  }

  /** For what the server has and `save` didn't send: a load that began before gives records without it. */
  noteTaken(ids: Id | readonly Id[], edit: Edit<Value>): void {
    this.latest = this.latest.next = { ids: new Set([ids].flat().map(String)), edit };
  }

  /** Call it when a load begins, and what it returns with each record that has come: that lays later edits over it. */
  beginLoad(): <Loaded extends Value>(id: Id, value: Loaded) => Loaded {
    const before = this.latest;
    return (id, loaded) => {
      const key = String(id);
      let value = loaded;
      for (let taken = before.next; taken; taken = taken.next) {
        if (taken.ids!.has(key)) value = apply(value, taken.edit!) as typeof loaded;
      }
      return value;
    };
  }

  private add(ids: readonly Id[], added: Pending<Value>): () => void {
    this.change(ids, (before) => [...before, added]);
    return () => this.change(ids, (before) => before.filter((other) => other !== added));
  }

  private change(ids: readonly Id[], next: (before: readonly Pending<Value>[]) => readonly Pending<Value>[]): void {
    for (const id of ids) {
      const left = next(this.of(id) ?? []);
      if (left.length > 0) this.pending.set(String(id), left);
      else this.pending.delete(String(id));
    }
    this.changes++;
    for (const listener of this.listeners) listener();
  }
}
