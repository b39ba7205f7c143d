import { NO_ANSWER } from '#core/api/noAnswer.ts';
import type { ServiceFailure } from '#core/records/result.ts';

/** What the person reads of a failed request. The words of the browser and of the network stand in the console. */
export const failureText = ({ message }: Pick<ServiceFailure, 'message'>) => message || NO_ANSWER;
