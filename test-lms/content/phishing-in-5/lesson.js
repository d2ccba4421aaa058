window.lesson = {
  title: 'Spot a phishing mail',
  hue: 340,
  intro: 'Five minutes, two mails, one habit.',
  end: 'When in doubt, report it. Nobody minds a false alarm.',
  pages: [
    {
      title: 'Three signs',
      text: 'One of them is enough to stop and look.',
      points: ['It is urgent: "within 24 hours".', 'The address behind the link is not the one in the text.', 'It asks for a password or a payment.'],
    },
    {
      title: '"Your mailbox is full. Sign in to keep your mails." What do you do?',
      options: ['Sign in', 'Report it with the button in the mail program', 'Answer and ask'],
      right: 1,
      why: 'The security team can then warn everybody else.',
    },
  ],
};
