/** The text on the bell; none when there is nothing new. */
export const badgeText = (count: number): string =>
  count <= 0 ? '' : count > 99 ? '99+' : String(count).padStart(2, '0');

/** When the learner looked, as the server stores it: 330 minutes behind the device's clock. */
export function storeTime(now: Date): string {
  const time = new Date(now.getTime() - 330 * 60_000);
  const hours = time.getHours();
  const date = `${time.getMonth() + 1}/${time.getDate()}/${time.getFullYear()}`;
  const minutes = String(time.getMinutes()).padStart(2, '0');
  return `${date} ${hours % 12 || 12}:${minutes}:00 ${hours < 12 ? 'AM' : 'PM'}`;
}

/** The module that a notification is about: its sign and its page. */
const modules: Record<string, { icon: string; page: string }> = {
  Assessment: { icon: 'AMS', page: 'assess' },
  'Classroom Training': { icon: 'TMS', page: 'classroomtraining' },
  'Knowledge Management': { icon: 'KMS', page: 'library' },
  FAQs: { icon: 'FAQ', page: 'faq' },
  'E-Learning': { icon: 'LMS', page: 'elearn' },
  Forum: { icon: 'FORUM', page: 'forum' },
  'Learning Path': { icon: 'LP', page: 'learningpath' },
};

export const moduleOf = (name: string): { icon: string; page: string } | undefined =>
  Object.hasOwn(modules, name) ? modules[name] : undefined;

const tabs: Record<string, string> = {
  User: 'individual_calander_tab',
  Manager: 'team_calander_tab',
  Trainer: 'department_calander_tab',
  Admin: 'admin_tab',
};

export const tabId = (category: string): string => tabs[category] ?? 'all_tab';
