// The help desk. Its people answer each message after a moment.
import { type Call, type Calls, refuse } from '../call.ts';
import { type Domain, domainData, switchOf, type User } from '../domain.ts';

interface Ticket {
  id: number;
  userId: number;
  Subject: string;
  Department_Name: string;
  isClosed?: boolean;
  messages: Message[];
}
interface Message {
  from: 'U' | 'E';
  text: string;
  at: string;
  status: string;
  file?: string;
}

const ticketsOf = domainData<Ticket[]>('tickets', () => []);
const departmentsOf = domainData<{ Department_ID: number; Department_Name: string }[]>(
  'departments',
  () => [{ Department_ID: 1, Department_Name: 'Help desk' }],
);

/** How long the support side takes to answer. */
const answerAfter = 3000;

const timeText = (now: Date) => now.toISOString().slice(0, 19);

/** The path of a file as the store named it, perhaps three times in Base64. */
function plainPath(text = ''): string {
  let path = text;
  for (let i = 0; i < 3 && path && !path.startsWith('/'); i += 1) {
    path = Buffer.from(path, 'base64').toString();
  }
  return path;
}

function write(ticket: Ticket, message: Message, now: Date) {
  ticket.messages.push(message);
  if (message.status === 'Closed') return;
  const at = timeText(new Date(now.getTime() + answerAfter));
  const text = `Thank you for writing to us. We are looking into it.`;
  ticket.messages.push({ from: 'E', text, at, status: 'InProgress' });
}

/** What somebody can read by now, the oldest first. */
const readable = ({ messages }: Ticket, now: Date) =>
  messages.filter(({ at }) => at <= timeText(now));

const head = ({ id, Subject, Department_Name }: Ticket) => ({
  ISubjectDetails_ID: id,
  Ticket_No: `T-${1000 + id}`,
  Subject,
  Department_Name,
});

const ownTickets = (domain: Domain, user: User) =>
  ticketsOf(domain).filter(({ userId }) => userId === user.id);

function raise({ domain, user, body, now }: Call) {
  const { Subject, description, DepartmentID, FileURL } = body as Record<string, string>;
  const departments = departmentsOf(domain);
  const department =
    departments.find(({ Department_ID }) => Department_ID === Number(DepartmentID)) ??
    departments[0];
  const ticket: Ticket = {
    id: ticketsOf(domain).length + 1,
    userId: user.id,
    Subject: Subject ?? '',
    Department_Name: department?.Department_Name ?? '',
    messages: [],
  };
  ticketsOf(domain).push(ticket);
  const message = { text: description ?? '', at: timeText(now), file: plainPath(FileURL) };
  write(ticket, { from: 'U', status: 'Open', ...message }, now);
  return true;
}

const newTicket = '{FileURL, Subject, description, DepartmentID, DomainID}';

export const support: Calls = {
  'GET v1/Department?DomainID=&SupportType=': ({ domain, text }) =>
    text('SupportType') === switchOf(domain, 'rbtSupportModule') ? departmentsOf(domain) : [],
  [`POST v1/Ticket/Request ${newTicket}`]: (call) =>
    switchOf(call.domain, 'rbtSupportModule') === 'Normal'
      ? raise(call)
      : refuse(400, 'This organisation has a full ticket desk.'),
  [`POST v1/Ticket ${newTicket}`]: (call) =>
    switchOf(call.domain, 'rbtSupportModule') === 'Normal'
      ? refuse(400, 'This organisation takes short requests.')
      : raise(call),
  'GET v1/Ticket?DomainID=&startIndex=&Count=&TicketType=': ({ domain, user, text, number, now }) =>
    ownTickets(domain, user)
      .filter(({ isClosed = false }) => isClosed === (text('TicketType') === 'CLOSED'))
      .map((ticket) => {
        const messages = readable(ticket, now);
        return {
          ...head(ticket),
          Status: messages.at(-1)?.status ?? '',
          CreatedDateTime: messages[0]?.at ?? '',
        };
      })
      .reverse()
      .slice(0, number('Count')),
  'GET v1/Ticket/:id/?DomainID=&startIndex=&Count=&TicketID=': ({
    domain,
    user,
    params,
    number,
    now,
  }) => {
    const ticket = ownTickets(domain, user).find(({ id }) => id === number('TicketID'));
    if (ticket?.id !== Number(params['id'])) return [];
    return readable(ticket, now)
      .slice(-number('Count'))
      .map(({ from, text: Description, at, status, file = '' }) => ({
        ...head(ticket),
        Identiifer: from,
        User_FullName: `${user.FirstName} ${user.LastName}`,
        Description,
        CreatedDateTime: at,
        Filepath: file,
        Status: status,
      }));
  },
  'POST v1/Ticket/Manage?DomainID= {DomainID, TicketID, Status, DepartmentID, Subject, description, FileURL, department}':
    ({ domain, user, body, now }) => {
      const { TicketID, Status = '', description = '', FileURL } = body as Record<string, string>;
      const ticket = ownTickets(domain, user).find(({ id }) => id === Number(TicketID));
      if (!ticket) return refuse(404, 'There is no such ticket.');
      ticket.isClosed = Status === 'Closed';
      const text = ticket.isClosed ? 'User has closed ticket.' : description;
      const message = { text, at: timeText(now), status: Status, file: plainPath(FileURL) };
      write(ticket, { from: 'U', ...message }, now);
      return true;
    },
};
