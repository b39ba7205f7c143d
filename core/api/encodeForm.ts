import { percentEncode } from '../lib/percentEncode.ts';
import { withoutStandIns } from '../records/record.ts';

/** Form text of a request's fields: null and absent ones are left out, a list gives "key[]=element" for each element. */
export function encodeForm(fields: object): string {
  return Object.entries(withoutStandIns(fields))
    .filter(([, value]) => value !== null && value !== undefined)
    .flatMap(([key, value]: [string, unknown]) =>
      Array.isArray(value) && value.length > 0
        ? value.map((element) => `${percentEncode(key)}[]=${percentEncode(element)}`)
        : [`${percentEncode(key)}=${percentEncode(value)}`],
    )
    .join('&');
}
