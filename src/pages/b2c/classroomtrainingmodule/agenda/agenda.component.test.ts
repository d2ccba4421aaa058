/*
 * Draws the page of one class on prepared answers and checks two things that leave it: the request
 * for a certificate and the entry in the error log.
 */
import { TestBed } from '@angular/core/testing';
import { GlobalErrorHandler } from '@/appservices';
import { Certificates } from '@/core/learning/certificates';
import { signIn } from '@/core/testing';
import { TrainingCalenderService } from '../training-calender-service';
import { AgendaComponent } from './agenda.component';

it('asks for a certificate that names the day on which the class ended', async () => {
  // Together with the attended session below, these states meet every condition for a certificate,
  // so its button appears.
  const batch = {
    TrainingBatch_ID: 7,
    TrainingName: 'First aid',
    TrainingClosureDate: '2027-03-09T16:30:00',
    BatchStatus: 'Completed',
    UserStatus: 'Accepted',
    ManagerStatus: 'Accepted',
  };
  const Session = [{ TimingID: 71, StartDate: '2027-03-09', UserAttendance: 'Present' }];
  signIn({
    answers: { AgendaDetails: { TrainingBatchDetail: [batch], Session } },
    providers: [TrainingCalenderService],
  });
  // Replaced before the page exists, so the click is recorded and no certificate is really
  // fetched.
  const show = vi.spyOn(TestBed.inject(Certificates), 'show').mockResolvedValue();
  const page = TestBed.createComponent(AgendaComponent).nativeElement as HTMLElement;
  // The button is there only after the answer has arrived. Until then the click on null throws,
  // and `waitFor` tries again.
  await vi.waitFor(() => page.querySelector<HTMLElement>('.decision .btn.main')!.click());
  // The date goes out as the day alone, without a time.
  expect(show.mock.calls).toEqual([
    [
      {
        ModuleType: 'TMS',
        ModuleName: 'First aid',
        ModuleDate: '2027-03-09',
        ModuleScore: 0,
      },
    ],
  ]);
});

it('names a load that fails in the error log', async () => {
  const answers = { AgendaDetails: new Error('down') };
  signIn({ answers, providers: [TrainingCalenderService] });
  const logError = vi.spyOn(TestBed.inject(GlobalErrorHandler), 'logError');
  TestBed.createComponent(AgendaComponent);
  await vi.waitFor(() => expect(logError).toHaveBeenCalledOnce());
  const names = ['agenda', 'agenda.component', 'getTrainingAgendaDetails()'];
  // The first argument is the error itself; the names after it tell where it happened.
  expect(logError.mock.lastCall!.slice(1)).toEqual(names);
});
