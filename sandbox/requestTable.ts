import { Refusal, type Route } from './call.ts';
import { routes } from './routes.ts';

interface Request {
  /** "PUT clients/<id>". */
  readonly name: string;
  readonly method: string;
  /** "/api/clients/:id". */
  readonly path: string;
  readonly route: Route;
}

/** Every known request. Literal segments win over placeholders: "crm/leads/removed" stands before "crm/leads/<id>". */
export function requestTable(): Request[] {
  return Object.entries(routes)
    .map(([name, route]) => ({
      name,
      route,
      rank: name.replace(/[^/]+/g, (segment) => (segment[0] === '<' ? '1' : '0')),
    }))
    .sort((a, b) => (a.rank < b.rank ? -1 : a.rank > b.rank ? 1 : 0))
    .map(({ name, route }) => {
      const [method = '', path = ''] = name.split(' ');
      const below = path.startsWith('/') ? path : `/api/${path}`;
      return { name, method, path: below.replace(/<(\w+)>/g, ':$1'), route };
    });
}

export function refusing(status: number, message: string): Route {
  return {
    for: 'everyone',
    answer() {
      throw new Refusal(status, message);
    },
  };
}
