import { updateClientUser } from '#core/services/clients.ts';
import { updateProjectUser } from '#core/services/projects.ts';
import type { AvatarPerson } from '../UserAvatar.tsx';

/** Somebody whose work costs something else in one place than in general. In dollars an hour; null as in general. */
export interface RatedPerson extends AvatarPerson {
  readonly id: number;
  readonly name: string;
  readonly fullname?: string | undefined;
  readonly default_user_rate?: number | null | undefined;
  readonly pivot: { readonly id: number; readonly default_user_rate: number | null };
}

/** Where somebody has a rate of their own, by the kind of its typed words. */
export const RATE_KINDS = {
  rate: { place: 'Project', removal: 'Take out of the project', save: updateProjectUser, hiddenWith: ['workerRate'] },
  clientRate: {
    place: 'Client',
    removal: 'Take off the client',
    save: updateClientUser,
    hiddenWith: ['workerRate', 'clientRate'], // headed "Client Rate", it would be read as either
  },
} as const;

export type RateKind = keyof typeof RATE_KINDS;

export const nameOfRated = ({ id, name, fullname }: RatedPerson): string => fullname || name || `User ${id}`;
