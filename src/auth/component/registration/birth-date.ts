/** The day on which somebody was born who is that old today; "18.6" is 18 years and 6 months. */
export function bornBefore(age: string, today = new Date()): string {
  const [years = 0, months = 0] = age.split('.').map((part) => parseInt(part) || 0);
  const wanted = today.getMonth() - months;
  const born = new Date(today.getFullYear() - years, wanted, today.getDate());
  // There is no 30 February: the month's last day stands for it.
  if (born.getDate() !== today.getDate()) born.setDate(0);
  const [month, day] = [born.getMonth() + 1, born.getDate()].map((part) =>
    String(part).padStart(2, '0'),
  );
  return `${born.getFullYear()}-${month}-${day}`;
}
