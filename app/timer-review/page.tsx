/** The time of a period, by client and contract, to be looked through. */
export default function TimerReviewPage() {
  return null;
}
