/*
 * Shows a month whose days carry dots for their classes, and lets the learner turn it. Everything
 * starts from `date`: `grid` follows from it, getTrainingCalender asks for the range of that grid,
 * and `days` joins the grid with the answer. The first request waits until the app is initialised,
 * later ones follow each turn. A new date must be set before the request, which reads its range
 * from the grid at that moment.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { BaseComponent } from '@/core/base';
import { Switches } from '@/core/domain/switches';
import { Latest } from '@/core/latest';
import { UserModules } from '@/core/session/user-modules';
import { IconButtonComponent } from '@/ui/icon-button.component';
import { InlineCalenderService } from './inline-calender-service';
import { dots, filterDate, monthGrid } from './month-grid';

/** A month with a dot for each class that the learner has answered. */
@Component({
  selector: 'app-inline-calender',
  imports: [IconButtonComponent, TranslatePipe],
  providers: [InlineCalenderService],
  templateUrl: './inline-calender.component.html',
  styleUrl: './inline-calender.component.css',
})
export class InlineCalenderComponent extends BaseComponent {
  private readonly _trainingCalender = inject(InlineCalenderService);

  /** The first of the month that shows. */
  private readonly date = signal(startOfMonth(new Date()));
  protected readonly grid = computed(() => monthGrid(this.date()));
  /** The dots of another month never stand for those that didn't come. */
  protected readonly data = new Latest(({ from, to }: { from: string; to: string }) =>
    firstValueFrom(
      this._trainingCalender.gettrainingCalender(this._base._appSessionObject.domainId, from, to),
    ),
  );
  /**
   * Without an answer each day is still drawn, just with no classes and no dots.
   */
  protected readonly days = computed(() =>
    this.grid().daysInThisMonth.map((day) => ({
      day,
      ...filterDate(this.data.value() ?? [], day),
    })),
  );
  protected readonly weekdays = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];

  /** The learner has the module of classes, as far as we know. */
  protected readonly showExpand = signal(true);
  private readonly isEquivalentOn = signal(false);
  /**
   * Yellow stands in the legend only while the switch for equivalents is on. The dots of the days
   * don't depend on that switch.
   */
  protected readonly legend = computed(() =>
    dots.filter(({ colour }) => colour !== 'yellow' || this.isEquivalentOn()),
  );
  protected readonly calanderDisc = signal(false);

  constructor() {
    super();
    // Both are injected here because the callback below runs later, outside the injection context.
    const [modules, switches] = [inject(UserModules), inject(Switches)];
    void this._base._commonService.isAppInitialized().then(async () => {
      // Not awaited, so the dots don't wait for the stored modules.
      void this.getTrainingCalender();
      const names = (await modules.stored()).map(({ Name }) => Name.toUpperCase());
      // An empty list says nothing about the learner's modules, so the button stays. ELEARN alone
      // hides it; ELEARN with ClassroomTraining, compared in capitals, shows it.
      this.showExpand.set(names.length === 0 || names.includes('CLASSROOMTRAINING'));
      this.isEquivalentOn.set(switches.isOn('rbtEquivalenceApproach'));
    });
  }

  protected goToLastMonth(): void {
    this.turn(-1);
  }

  protected goToNextMonth(): void {
    this.turn(1);
  }

  protected goToClassroomtraining(): void {
    const all = this._base._encryptedStorage.encrypt('ALL');
    this._base._navigation.navigate(['/classroomtraining', 'DataType', all]);
  }

  private turn(months: number): void {
    // Date carries months over the year's end: December 2026 is month 11, and month 12 of 2026
    // becomes January 2027. Day 1 exists in every month, so no turn can skip a short one.
    this.date.update((date) => new Date(date.getFullYear(), date.getMonth() + months, 1));
    void this.getTrainingCalender();
  }

  private getTrainingCalender(): Promise<void> {
    const { fromDate, toDate } = this.grid();
    return this.data.load({ from: fromDate, to: toDate });
  }
}

/**
 * May stand below the class that uses it, since field initialisers run only when a component is
 * made, after the whole module has been evaluated.
 */
const startOfMonth = (date: Date) => new Date(date.getFullYear(), date.getMonth(), 1);
