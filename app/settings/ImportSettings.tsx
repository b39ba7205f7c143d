export default function ImportSettings() {
  return null;
}
