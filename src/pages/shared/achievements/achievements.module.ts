export { achievementOf, certificateOf, type Achievement, type CertificateRow } from './achievement';
export { AchievementCardComponent } from './achievement-card.component';
