/** What everybody tracked on each of the last days. */
export default function DaysReportPage() {
  return null;
}
