export default function CliLoginPage() {
  return null;
}
