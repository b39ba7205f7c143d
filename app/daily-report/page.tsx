/** The person's own time of a period, with what it earned. */
export default function DailyReportPage() {
  return null;
}
